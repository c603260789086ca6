/** JSON for the text of a message. What has none (an event that points to its own element) is named, so that the message still arrives. */
export function writeJson(value: unknown, indent = 2): string {
  try {
    return JSON.stringify(value, null, indent) ?? String(value);
  } catch {
    return String(value);
  }
}
