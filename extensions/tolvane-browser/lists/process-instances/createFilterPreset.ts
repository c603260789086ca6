/*
 * Reads the saved filter presets and adds new ones from a list's current filters. Saving goes
 * through a dialog that insists on a name, then a second one if that name is taken, and only then
 * writes to the settings. Cancelling either dialog leaves the settings untouched.
 */
import { DialogResponse } from '../../../../workbench/dialogs/DialogOptions';
import type { Halvek } from '../../../../workbench/Halvek';
import type { Filters } from '../EngineListModel';
import type { EditorDocumentProcessInstanceList } from './EditorDocumentProcessInstanceList';

export const presetsKey = 'tolvaneBrowser.processInstanceList.filterPresets';

const actions = [
  { label: 'Cancel', response: DialogResponse.Cancel, cancel: true },
  { label: 'Save', response: DialogResponse.Submit, default: true },
];

export function getFilterPresets({ settings }: Halvek): Record<string, Filters> {
  // The setting can exist and still be null, so callers get an empty object in that case as well
  // and can list its keys at once.
  return settings.has(presetsKey) ? (settings.get<Record<string, Filters> | null>(presetsKey) ?? {}) : {};
}

/** Keeps the list's filters under a name that the user gives them. */
export async function createFilterPreset(halvek: Halvek, { filters }: EditorDocumentProcessInstanceList): Promise<void> {
  // The filters were taken from the model before the dialog opens. If the model gets a new filter
  // object meanwhile, the one shown in the preview is still the one saved.
  const { dialog, settings } = halvek;
  const { response, formData } = await dialog.open(
    {
      type: 'custom',
      title: 'Save Filter Preset',
      content: [
        { type: 'text_input', id: 'presetname', label: 'Preset Name', focus: true },
        { type: 'json', id: 'preview', label: 'Preview', value: JSON.stringify(filters, null, 2), readOnly: true, size: 'medium' },
      ],
      actions,
    },
    async (result) => {
      // Only a submit needs a name. Blanks alone count as none and keep the dialog open with an
      // error at the field, while cancelling always closes it.
      const isNameless = result.response === DialogResponse.Submit && !String(result.formData?.presetname ?? '').trim();
      if (result.wasCancelled || !isNameless) return { closeDialog: true };
      return {
        closeDialog: false,
        validationErrors: [{ contentId: 'presetname', errorLabel: 'Must provide a name for the preset.' }],
      };
    },
  );
  if (response !== DialogResponse.Submit) return;
  // Trimmed as in the check above, so ' late ' is compared and stored as 'late'. Object.hasOwn
  // below keeps a name like 'constructor' from looking like an existing preset.
  const name = String(formData!.presetname).trim();
  if (Object.hasOwn(getFilterPresets(halvek), name) && !(await mayOverwrite(halvek, name))) return;
  settings.add(presetsKey, { [name]: filters });
}

async function mayOverwrite({ dialog }: Halvek, name: string): Promise<boolean> {
  const text = `A preset with name \`${name}\` already exists. Do you want to overwrite it?`;
  const { response } = await dialog.open({ type: 'custom', title: 'Save Filter Preset', content: [{ type: 'markdown', text }], actions });
  return response === DialogResponse.Submit;
}
