/*
 * Fills the "What has changed?" pane for the element selected in a comparison. The provider
 * decides from the document's metadata whether the pane is shown, and the component then asks the
 * model for the changes of that element. It prints one sentence for each kind of change and, for
 * updated attributes, the old and new values. The model class is imported as a type only, which
 * keeps its module out of what is loaded at the start.
 */
import '../diagramChange.css';
import './contentDiff.css';
import { createPaneProvider } from '../../../components/panes/createPaneProvider';
import type { ChangedElement, ElementRecord } from '../../../contract/diagramDifferences';
import type { PaneProps } from '../../../workbench/panes/PaneProvider';
import type { ChangeAction } from '../classification/BpmnDiff';
import type { BpmnDiffDocumentModel } from '../document/BpmnDiffDocumentModel';

/**
 * The component is passed on while the module is still being evaluated. It has to stay a hoisted
 * function declaration, as a `const` further down would not be initialized yet.
 */
export const paneProvider = createPaneProvider(
  (editorDocument, model) =>
    editorDocument?.modelKey === 'BpmnDiffDocumentModel' && model !== null && getSelectedIds(editorDocument.metadata).length > 0,
  'What has changed?',
  ContentDiff_PaneContent,
);

/**
 * The order here is the order on screen, whatever the order of the changes. An element that was
 * both moved and updated gets the `moved` sentence first.
 */
const sentences: [action: ChangeAction, sentence: string][] = [
  ['added', 'This element has been added.'],
  ['deleted', 'This element has been deleted.'],
  ['moved', "This element's layout and/or appearance have changed."],
  ['updated', 'This element has changed its attributes.'],
];

/**
 * Paths that are missing here get their label from `createLabel`.
 */
const labels: Record<string, string> = {
  $type: 'Element Type',
  id: 'Element ID',
  name: 'Element Name',
  calledElement: 'Process',
  'documentation[0]': 'Documentation',
  'eventDefinitions[0]': 'Event Definitions',
  extensionElements: 'Extension Elements',
};

/** Explains the changes of the element that was selected last. */
function ContentDiff_PaneContent({ quarrow, editorDocument, editorDocumentModel }: PaneProps) {
  if (!editorDocument || !editorDocumentModel) return null;
  const Icon = quarrow.icons.getComponent();
  // Takes the first id of the list, so with several selected elements the others are not
  // explained.
  const [elementId = ''] = getSelectedIds(editorDocument.metadata);
  const changes = (editorDocumentModel as BpmnDiffDocumentModel).getChangesById(elementId);
  if (!changes) return <div className="pane__content">No changes.</div>;
  return (
    <div className="pane__content">
      {sentences
        .filter(([action]) => changes.some((change) => change.action === action))
        .map(([action, sentence]) => (
          <p key={action} className="content-diff__change">
            <span className={`content-diff__badge diagram-change--${action}`}>
              <Icon id={`bpmn-diff/element/${action}`} />
            </span>
            {sentence}
          </p>
        ))}
      {changes.map((change) => change.action === 'updated' && <Attributes key={change.id} attrs={change.change.attrs} />)}
    </div>
  );
}

const Attributes = ({ attrs }: Pick<ChangedElement, 'attrs'>) =>
  Object.entries(attrs).map(([path, { oldValue, newValue }]) => {
    const values = [toText(oldValue), toText(newValue)];
    // One line break on either side is enough to lay out both values as multiline, so that they
    // stay comparable.
    const isLong = values.some((text) => text.includes('\n'));
    return (
      <div key={path} className="form-group">
        <div className="content-diff__label">{labels[path] ?? createLabel(path)}</div>
        <div className={isLong ? 'content-diff__values content-diff__values--multiline' : 'content-diff__values'}>
          <pre className="content-diff__before">{values[0]}</pre>
          <pre className="content-diff__after">{values[1]}</pre>
        </div>
      </div>
    );
  });

/**
 * Missing values become empty text, while `false` and `0` are printed as such. Documentation and
 * formal expressions show just their content; other objects become indented JSON, whose line
 * breaks then make `isLong` true.
 */
function toText(value: unknown): string {
  if (value === undefined || value === null) return '';
  if (typeof value !== 'object') return String(value);
  const { $type, text, body } = value as ElementRecord;
  if ($type === 'bpmn:Documentation') return String(text ?? '');
  return $type === 'bpmn:FormalExpression' ? String(body ?? '') : JSON.stringify(value, null, 2);
}

/** "camunda:formKey" is the "FormKey" of an element. */
const createLabel = (path: string): string =>
  path
    .replace(/^\w+:/, '')
    .split('_')
    .map((part) => part.charAt(0).toUpperCase() + part.slice(1))
    .join(' ');

const getSelectedIds = ({ selectedElementIds }: Record<string, unknown>): string[] => (selectedElementIds ?? []) as string[];
