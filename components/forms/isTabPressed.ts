let isPressed = false;

// nobody presses keys where there is no page, such as in a script that loads the extensions
globalThis.addEventListener?.('keydown', ({ key }) => (isPressed = key === 'Tab'), { capture: true });
globalThis.addEventListener?.('keyup', () => (isPressed = false), { capture: true });

/** Whether it is Tab that leads into a field at this moment: what is typed next takes the place of its text. */
export const isTabPressed = (): boolean => isPressed;
