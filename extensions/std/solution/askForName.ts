import type { Halvek } from '../../../workbench/Halvek';
import { combineDialogValidators, fieldError } from './dialogValidators';
import { isBlank, isUsableName } from './names';

interface Question {
  title: string;
  action: string;
  /** Whether the element may keep its own name. */
  mayKeepName?: boolean;
}

/** Asks for a name beside an element, starting from its own. Answers the URI with that name, or null when the user cancelled. */
export async function askForName(halvek: Halvek, uri: string, { title, action, mayKeepName }: Question): Promise<string | null> {
  const { dialog, files } = halvek;
  const getUri = (name: string): string =>
    files.getUriForFilename(files.joinPaths(files.getContainingDirectory(uri), completeName(halvek, uri, name)));
  const { wasCancelled, formData } = await dialog.open(
    {
      title,
      content: {
        type: 'text_input',
        id: 'name',
        focus: true,
        value: files.getLocalBasename(uri),
        defaultSelection: { startIndex: 0, endIndex: files.getLocalBasename(uri, true).length },
      },
      actions: [{ label: action, response: 'submit', default: true }],
    },
    combineDialogValidators(async ({ name: value }) => {
      const name = String(value ?? '');
      if (isBlank(name.replace(/\.[^.]*$/, '')) && !(mayKeepName && name === files.getLocalBasename(uri)))
        return fieldError('name', "Name can't be blank");
      if (!isUsableName(halvek, name)) return fieldError('name', "Name can't contain illegal characters");
      const newUri = getUri(name);
      const isFree = (mayKeepName && newUri === uri) || !(await files.doesFileOrDirectoryExist(files.getLocalFilenameForUri(newUri)));
      return isFree ? { closeDialog: true } : fieldError('name', 'Name already exists');
    }),
  );
  return wasCancelled || !formData ? null : getUri(String(formData.name));
}

/** A file stays what it is, also under a name without an extension. */
function completeName({ commands, editors, files }: Halvek, uri: string, name: string): string {
  if (files.isDirectory(uri)) return name;
  const type = editors.hasDocumentTypeDefinitionForUri(uri) && editors.getDocumentTypeDefinitionByUri(uri);
  const complete = type ? commands.executeCommand<string>('std.editor.addFileExtensionIfMissing', [type, name]) : name;
  return complete.includes('.') ? complete : complete + files.getFileExtension(uri);
}
