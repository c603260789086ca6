/** Whether it is the element itself or lies in it. */
export const isWithin = (uri: string, elementUri: string): boolean =>
  uri === elementUri || (uri.startsWith(elementUri) && /^[/\\]/.test(uri.slice(elementUri.length)));
