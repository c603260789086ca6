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

/** Called where the window loads the library: no start waits for the large ones. */
export function publishSharedInstance(key: SharedInstance, instance: object): void {
  Object.assign(globalThis, { [sharedInstances[key].name]: instance });
}
