/** Tells the developer who mounts a component of this kit. */
export const warn = (component: string, message: string): void => console.warn(`[@brisolm/tolvane_app_sdk:${component}]\t\t${message}`);
