/*
 * Supplies two pane forms: one edits the id, name and colour of a single element, the other lists
 * the selected elements and colours them together. Both write to the document model directly and
 * share `ElementColorPicker`, which works on a list of ids, so the single element is passed as a
 * list of one.
 */
import { PaneProperty } from '../../../components/forms/PaneProperty';
import { ElementRow } from '../../../components/panes/ElementRow';
import { BpmnElementKind as Kind } from '../shared/elements/BpmnElementKind';
import { ElementColorPicker } from './ElementColorPicker';
import { getSearchQuery } from './shared/getSearchQuery';
import { createIdValidators } from './shared/idValidators';
import type { PaneFormProps, PaneForms } from './shared/PaneForm';

export const forms = {
  properties_basic: BasicProperties,
  selected_elements: SelectedElements,
} satisfies PaneForms;

/**
 * Text annotations and groups get no name field, while the id and the colour are offered for every
 * type.
 */
function BasicProperties({ quarrow, editorDocument, model, element: { id, type } }: PaneFormProps) {
  const { elements } = model;
  const searchQuery = getSearchQuery(editorDocument);
  return (
    <>
      <PaneProperty
        type="text"
        label="Element ID"
        value={id}
        searchQuery={searchQuery}
        onValidate={createIdValidators(model, id)}
        onChange={(newId) => elements.setElementProperty(id, 'id', newId)}
      />
      {type !== Kind.TextAnnotation && type !== Kind.Group && (
        <PaneProperty
          type="text"
          label="Element Name"
          value={elements.getElementPropertyValue(id, 'name')}
          searchQuery={searchQuery}
          onChange={(name) => elements.setElementProperty(id, 'name', name)}
        />
      )}
      <ElementColorPicker quarrow={quarrow} model={model} elementIds={[id]} />
    </>
  );
}

/**
 * Elements of the type 'uncasted<label>' get no row, yet their ids still go to the colour picker,
 * so a chosen colour is written for them too.
 */
function SelectedElements({ quarrow, model }: PaneFormProps) {
  const selected = model.selection.getElements();
  return (
    <>
      {selected.map(
        ({ id, name, type }) =>
          type !== 'uncasted<label>' && (
            <ElementRow key={id} label={id} sublabel={name} onClick={() => model.selection.selectElement(id)} />
          ),
      )}
      <hr />
      <ElementColorPicker quarrow={quarrow} model={model} elementIds={selected.map(({ id }) => id)} />
    </>
  );
}
