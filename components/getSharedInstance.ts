/** Under which names the window publishes the one instance of a library, and what those get who run where nothing is published. */
const sharedInstances = {
  uiRuntime: { name: '__uiRuntime__', empty: {} },
  dragAndDrop: { name: '__dragAndDrop__', empty: {} },
  selectControls: { name: '__selectControls__', empty: {} },
  codeEditor: { name: '__internal_codeEditor__', empty: undefined },
  markdownEditor: { name: '__internal_markdownEditor__', empty: undefined },
} as const;

type SharedInstance = keyof typeof sharedInstances;

/** Code that is loaded from outside works with the libraries that the window itself draws with. */
export function getSharedInstance(key: SharedInstance): unknown {
  const shared = sharedInstances[key];
  return shared && ((globalThis as Record<string, unknown>)[shared.name] ?? shared.empty);
}

/** The start of a window calls this before any such code is loaded. */
export function publishSharedInstance(key: SharedInstance, instance: object): void {
  Object.assign(globalThis, { [sharedInstances[key].name]: instance });
}
