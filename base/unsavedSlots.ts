/**
 * Begins the names of the slots in which a window keeps what its user has not saved. Only the user's answer may remove them: the host brings
 * back every window that still has one, whatever else was lost.
 */
export const unsavedSlotStart = 'EditorArea.';
