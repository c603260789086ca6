import { isEqual } from 'es-toolkit';
import type { IDisposable } from 'monaco-editor';
import { monaco, typescript } from './monaco';

let offered: { texts: string[]; registrations: IDisposable[] } = { texts: [], registrations: [] };

/** From now on the scripts of the window are completed with the names that these texts declare, and with no others. */
export function offerDeclarations(texts: string[]): void {
  if (isEqual(texts, offered.texts)) return;
  for (const registration of offered.registrations) registration.dispose();
  offered = { texts: [...texts], registrations: texts.flatMap(register) };
}

function register(text: string): IDisposable[] {
  const name = `ts:filename/autocomplete${crypto.randomUUID()}.d.ts`;
  return [
    typescript.javascriptDefaults.addExtraLib(text, name),
    monaco.editor.createModel(text, 'javascript', monaco.Uri.parse(name)), // lets "go to definition" show the text
  ];
}
