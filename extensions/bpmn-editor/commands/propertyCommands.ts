/*
 * Holds two lists in the closure of `createPropertyCommands`, custom task types and extra property
 * names, which live as long as the command table and start empty with each call. Registering
 * appends to them, and the getters build a new array per call, so a caller sees later
 * registrations only by asking again. Colours take another path: a dialog asks for a name, and the
 * result goes to the settings.
 */
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import { DialogResponse } from '../../../workbench/dialogs/DialogOptions';
import type { Halvek } from '../../../workbench/Halvek';
import type { BpmnElementColor } from '../shared/elementColors';
import { BpmnServiceTaskType } from '../shared/elements/BpmnElement';
import type { BpmnElementKind } from '../shared/elements/BpmnElementKind';
import { internalProperties } from './internalProperties';

/** A kind of external tasks that an extension offers. */
export interface CustomServiceTaskType {
  type: BpmnServiceTaskType.External;
  /**
   * Comes from what the registering caller passes as `type`, and is the key by which a type is
   * removed.
   */
  subType: string;
  label: string;
}

/** What other extensions add to the property panes, and the colours that the user saves there. */
export function createPropertyCommands(): CommandTable {
  const customTypes: CustomServiceTaskType[] = [];
  const registeredProperties: [kind: BpmnElementKind, name: string][] = [];
  return {
    'bpmn.externalTasks.registerCustomType': {
      // The caller's `type` is stored as `subType`, since `type` itself is fixed to External.
      // Duplicates are kept: registering the same type twice lists it twice.
      run: (_halvek, { type, label }: { type: string; label: string }) =>
        void customTypes.push({ type: BpmnServiceTaskType.External, subType: type, label }),
    },
    'bpmn.serviceTasks.removeCustomType': {
      run(_halvek, subType: string) {
        // Takes out the first match only, so a type that was registered twice needs two removals.
        // The check of the index matters, because splice(-1, 1) would remove the last entry.
        const index = customTypes.findIndex((customType) => customType.subType === subType);
        if (index >= 0) customTypes.splice(index, 1);
      },
    },
    'bpmn.serviceTasks.getCustomTypes': { run: () => [...customTypes] },
    'bpmn.customProperties.registerInternalProperty': {
      run: (_halvek, kind: BpmnElementKind, name: string) => void registeredProperties.push([kind, name]),
    },
    'bpmn.customProperties.getInternalPropertiesByBpmnElementType': {
      // Built-in names come first, then the registered ones in the order of registration. For a
      // script task with one registered name 'x' that gives the two script names and 'x'. Other
      // kinds contribute an empty array, which flatMap drops.
      run: (_halvek, kind: BpmnElementKind) => [
        ...(internalProperties[kind] ?? []),
        ...registeredProperties.flatMap(([otherKind, name]) => (otherKind === kind ? name : [])),
      ],
    },
    'bpmn.editor.addCustomColor': { run: addCustomColor },
  };
}

/** Replaces what has the same name or the same colours. */
async function addCustomColor(
  { dialog, settings }: Halvek,
  { backgroundColor, borderColor }: Omit<BpmnElementColor, 'label'>,
): Promise<void> {
  // The callback decides whether the dialog may close. A cancelled answer always closes it, while
  // a submitted name of blanks only trims to nothing and keeps it open with an error, so a
  // submitted result has a name.
  const { wasCancelled, response, formData } = await dialog.open(
    {
      title: 'Save Custom Color',
      content: { type: 'text_input', id: 'color-name', label: 'Color Name', focus: true },
      actions: [
        { label: 'Save', response: DialogResponse.Submit, default: true },
        { label: 'Cancel', response: DialogResponse.Cancel, cancel: true },
      ],
    },
    (answer) =>
      answer.wasCancelled || answer.response !== DialogResponse.Submit || String(answer.formData?.['color-name'] ?? '').trim()
        ? { closeDialog: true }
        : { closeDialog: false, validationErrors: [{ contentId: 'color-name', errorLabel: 'Color name must not be empty' }] },
  );
  if (wasCancelled || response !== DialogResponse.Submit) return;
  const color = { label: String(formData!['color-name']), backgroundColor, borderColor };
  // Both colours must match for an entry to count as the same. With A as red on black and B as
  // blue on black stored, saving A as blue on black drops both: the first by its label, the second
  // by its colours. An unset list counts as empty.
  const others = (settings.get<BpmnElementColor[] | null>('bpmn.customColors') ?? []).filter(
    (other) => other.label !== color.label && !(other.backgroundColor === backgroundColor && other.borderColor === borderColor),
  );
  settings.set('bpmn.customColors', [...others, color]);
}
