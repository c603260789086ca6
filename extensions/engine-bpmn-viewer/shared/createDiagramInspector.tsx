/*
 * Builds the inspector pane for a kind of diagram out of a description that says how to read texts
 * and the selection from its model. `createDiagramInspector` fixes the list of views once and
 * returns a component that gives them to `InspectorTree` with the focused document. The selection,
 * XML and further text views all end in `Texts`, which reads each text by its `data` and passes
 * the same `data` on for a tab of its own. The settings view shows `DiagramSettingsForm` instead.
 */
import type { ComponentType } from 'react';
import { InspectedText } from '../../../components/panes/InspectedText';
import type { EditorDocument } from '../../../workbench/editors/EditorDocument';
import type { PaneProps } from '../../../workbench/panes/PaneProvider';
import { InspectorTree, type InspectorView, type InspectorViewProps } from '../../std/shared/InspectorTree';
import type { DiagramKind } from './DiagramKind';
import { DiagramSettingsForm, type SettingsKind } from './DiagramSettingsForm';
import type { EngineStatus } from './EngineStatus';

/** A text behind a diagram, and what its address says in a tab of its own. */
export interface DiagramText {
  title: string;
  /** Follows the id of the document. */
  fragmentId: string;
  /** Where the tab is called otherwise. */
  propertyName?: string;
  htmlId?: string;
  language?: string;
  /** By which the text is found, here and in the tab. Only an `elementId` means the record of that element. */
  data: Record<string, string>;
}

/**
 * The least that `Selection` needs to title an element. Without a name, the id takes its place.
 */
interface SelectedElement {
  id: string;
  name?: string;
}

interface DiagramInspector<Model, Element> {
  kind: SettingsKind & Pick<DiagramKind, 'inspectorTreeId'>;
  /** Begins the ids of its parts. */
  name: string;
  settingsLabel: string;
  settingsHeading?: string;
  fragmentType: string;
  xmlFragmentId: string;
  /** The id of the document, and how addresses call it. */
  idName: string;
  getId(model: Model, editorDocument: EditorDocument): string;
  /**
   * Gets the `data` of a `DiagramText`. Null stands for no text and is shown as an empty one.
   */
  readText(model: Model, data: Record<string, string | undefined>): string | null;
  getSelected(model: Model): Element[];
  /** An element that is selected alone. */
  describeSelected(element: Element, model: Model): DiagramText[];
  /**
   * Called once, while the inspector is created, so the views it returns cannot depend on a model.
   * Their components get the model through their props.
   */
  createMoreViews?(showText: (text: DiagramText) => ComponentType<InspectorViewProps<Model>>): InspectorView<Model>[];
}

/** Looks behind the focused diagram. */
export function createDiagramInspector<Model, Element extends SelectedElement>(
  inspector: DiagramInspector<Model, Element>,
): ComponentType<PaneProps> {
  const { kind, name, settingsLabel, settingsHeading = 'Settings', xmlFragmentId, getSelected, createMoreViews } = inspector;
  // Each call makes a new component type. It must therefore be called while the list of views is
  // built and not during rendering, where React would take each result for another component and
  // mount its content anew.
  const showText = (text: DiagramText) => (props: InspectorViewProps<Model>) => <Texts {...props} inspector={inspector} texts={[text]} />;
  const xml: DiagramText = {
    title: 'XML',
    fragmentId: xmlFragmentId,
    htmlId: `${name}-inspector-process-model`,
    language: 'html',
    data: { content: 'xml' },
  };
  // The views that a kind adds stand between the selection and the XML. The fourth entry is the
  // action by which a view can be found from outside: `showInspectorView` is called with
  // 'show-settings' to reach the last one.
  const views: InspectorView<Model>[] = [
    ['selection', 'Selection', 'fal fa-object-group', 'show-selection', (props) => <Selection {...props} inspector={inspector} />],
    ...(createMoreViews?.(showText) ?? []),
    ['xml', 'XML', 'fal fa-code', 'show-xml-data', showText(xml)],
    [
      'settings',
      settingsLabel,
      'fal fa-wrench',
      'show-settings',
      ({ quarrow }) => <DiagramSettingsForm quarrow={quarrow} kind={kind} heading={settingsHeading} />,
    ],
  ];
  return ({ quarrow, editorDocument, editorDocumentModel }) => {
    if (!editorDocument || !editorDocumentModel) return null;
    // Null while the document has no data yet. The inspector is then drawn all the same, so
    // `getSelected` and `readText` have to cope with a model that is still empty.
    const status = editorDocumentModel.getCurrentData() as EngineStatus | null;
    if (status?.error?.code === 404) return <p className="document_inspector--empty">The engine no longer has what was shown here.</p>;
    // The workbench knows only its general model type. The cast is unchecked, so the pane must be
    // used for documents whose model fits the description.
    const model = editorDocumentModel as unknown as Model;
    return (
      <InspectorTree
        quarrow={quarrow}
        editorDocument={editorDocument}
        model={model}
        treeId={kind.inspectorTreeId}
        name={name}
        views={views}
        selectedCount={getSelected(model).length}
      />
    );
  };
}

type ViewProps<Model, Element> = InspectorViewProps<Model> & { inspector: DiagramInspector<Model, Element> };

/**
 * Three cases: a hint for no element, the detailed texts of `describeSelected` for one, and for
 * several a single text each. In the last case `data` holds nothing but `elementId`, which asks
 * `readText` for the whole record of the element.
 */
function Selection<Model, Element extends SelectedElement>(props: ViewProps<Model, Element>) {
  const { inspector, model } = props;
  const selected = inspector.getSelected(model);
  if (selected.length === 0) return <p className="document_inspector--empty">Select an Element to inspect its content.</p>;
  if (selected.length === 1) return <Texts {...props} texts={inspector.describeSelected(selected[0]!, model)} />;
  const texts = selected.map(({ id: elementId, name }): DiagramText => {
    const title = name || elementId;
    return { title, fragmentId: `selection-${title}`, htmlId: `${inspector.name}-element-${title}`, data: { elementId } };
  });
  return <Texts {...props} texts={texts} />;
}

/**
 * The id of the document goes before the fragment id, so equal parts of two documents get
 * different tabs: 'p1' with 'xml' gives 'p1-xml'. `data` is spread last in `additionalData` and
 * would win over `language`, `propertyName` or the key in `idName`, so its keys should differ from
 * those.
 */
function Texts<Model, Element>({
  quarrow,
  editorDocument,
  model,
  inspector: { fragmentType, idName, getId, readText },
  texts,
}: ViewProps<Model, Element> & { texts: DiagramText[] }) {
  const id = getId(model, editorDocument);
  return (
    <div className="inspector__blocks">
      {texts.map(({ title, fragmentId, propertyName = title, htmlId, language, data }, index) => (
        <InspectedText
          key={index}
          quarrow={quarrow}
          parentUri={editorDocument.uri}
          title={title}
          text={readText(model, data) ?? ''}
          language={language}
          htmlId={htmlId}
          tab={{
            type: fragmentType,
            fragmentId: `${id}-${fragmentId}`,
            additionalData: { ...(language && { language }), [idName]: id, propertyName, ...data },
          }}
        />
      ))}
    </div>
  );
}
