import type { ComponentType, ReactNode } from 'react';
import { loadView } from '../../../../components/loadView';
import { createPaneProvider } from '../../../../components/panes/createPaneProvider';
import { HelpIcon } from '../../../../components/panes/HelpIcon';
import { PaneContentContainer } from '../../../../components/panes/PaneInner';
import { TextButtons } from '../../../../components/panes/TextButtons';
import type { EditorDocument } from '../../../../workbench/editors/EditorDocument';
import type { EditorDocumentModel } from '../../../../workbench/editors/EditorDocumentModel';
import type { Halvek } from '../../../../workbench/Halvek';
import type { PaneProps, PaneProvider } from '../../../../workbench/panes/PaneProvider';
import type { OpenableText } from './TextBlock';

export type PaneRow = [
  title: PaneProvider['getPaneTitle'] | string,
  shouldBeDisplayed: Required<PaneProvider>['shouldBeDisplayed'],
  /** After "bpmn/properties/". */
  help?: string,
];

export interface PanePlace {
  quarrow: Halvek;
  /** The focused one. */
  editorDocument: EditorDocument;
}

/** What the panes of a diagram draw from. It is read afresh for every drawing. */
export interface DiagramPaneContext extends PanePlace {
  model: { selectedElements: { id: string }[] };
}

/** The content of a pane. */
export interface PaneForm<Context> {
  draw(context: Context): ReactNode;
  /** What the pane is about, when that is one text: the header can copy it and open it in a tab. */
  getText?(context: Context): OpenableText;
}

interface PaneTable<Name extends string, Context> {
  /** Begins the ids of the panes. */
  prefix: string;
  /** By the last part of the pane's id, in the order in which they stand below each other. */
  rows: Record<Name, PaneRow>;
  /** Called when the first pane is shown. */
  loadForms(): Promise<{
    paneForms: Record<Name, PaneForm<Context>>;
    /** Null while there is nothing to draw from. */
    readContext(place: PanePlace, editorDocumentModel: EditorDocumentModel): Context | null;
  }>;
  getProviderName?(name: Name): string;
}

/** In front of the panes that the group of properties has already. */
export function registerPaneTable<Name extends string, Context extends DiagramPaneContext>(
  { panes }: Halvek,
  { prefix, rows, loadForms, getProviderName = (name) => name }: PaneTable<Name, Context>,
): void {
  const loadPart = (Part: ComponentType<PartProps<Context>>) =>
    loadView<PaneProps & { name: Name }>(async () => {
      const { paneForms, readContext } = await loadForms();
      return ({ name, quarrow, editorDocument, editorDocumentModel }) => {
        // the selection may have changed since this drawing began
        if (!editorDocument || !editorDocumentModel || !rows[name][1](editorDocument, editorDocumentModel, quarrow)) return null;
        const context = readContext({ quarrow, editorDocument }, editorDocumentModel);
        return context && <Part form={paneForms[name]} context={context} />;
      };
    });
  const Content = loadPart(PaneContent);
  const Buttons = loadPart(PaneTextButtons);

  const createPane = (name: Name): PaneProvider => {
    const [title, shouldBeDisplayed, help] = rows[name];
    return createPaneProvider(
      shouldBeDisplayed,
      title,
      (props) => <Content {...props} name={name} />,
      (props) => (
        <>
          <Buttons {...props} name={name} />
          {help && <HelpIcon quarrow={props.quarrow} id={`bpmn/properties/${help}`} />}
        </>
      ),
    );
  };
  panes.prependToPaneGroup(
    'right',
    'property',
    (Object.keys(rows) as Name[]).map((name) =>
      panes.getPaneViaPaneProvider(`${prefix}/panes/${name}`, `${prefix}/pane-providers/${getProviderName(name)}`, {
        paneProvider: createPane(name),
      }),
    ),
  );
}

interface PartProps<Context> {
  form: PaneForm<Context>;
  context: Context;
}

/** Made anew for another element. */
function PaneContent<Context extends DiagramPaneContext>({ form, context }: PartProps<Context>) {
  return <PaneContentContainer key={context.model.selectedElements[0]?.id}>{form.draw(context)}</PaneContentContainer>;
}

function PaneTextButtons<Context extends DiagramPaneContext>({ form, context }: PartProps<Context>) {
  const { quarrow, editorDocument } = context;
  const text = form.getText?.(context);
  return text ? <TextButtons quarrow={quarrow} parentUri={editorDocument.uri} text={text.text} tab={text} /> : null;
}
