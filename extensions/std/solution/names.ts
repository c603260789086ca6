import type { Halvek } from '../../../workbench/Halvek';

export const isBlank = (text: unknown): boolean => String(text ?? '').trim() === '';

/** A name with a separator would be a path. */
export const isUsableName = ({ files }: Halvek, name: string): boolean =>
  files.isValidFilename(name) && !/[/\\]/.test(name) && !/^\.+$/.test(name.trim());
