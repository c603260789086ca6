/** Addresses are the maker's to set: what has none is not offered. */
export const defaultSettings = {
  'std.editor.askConfirmationForOpeningUriInBrowser': true,
  'std.links.website': '',
  'std.links.documentation': '',
  'std.links.support': '',
};
