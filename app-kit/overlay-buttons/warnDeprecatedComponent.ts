const announced = new Set<string>();

/** Tells the developer who uses the component, once per page. */
export function warnDeprecatedComponent(name: string, note = ''): void {
  if (announced.has(name)) return;
  announced.add(name);
  console.warn(`[@brisolm/tolvane_app_sdk]\t\tWarning: The component "${name}" is deprecated.\n\n${note}`.trimEnd());
}
