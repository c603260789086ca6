/** What can be the id of an element, or the name of an attribute: anything else could not be read again. */
export const qualifiedName = /^([a-z][\w.-]*:)?[a-z_][\w.-]*$/i;
