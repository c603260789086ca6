/*
 * Turns rows of the pane table into pane providers whose forms are loaded lazily. The row's
 * display test is handed to the provider and asked again while the content is drawn, which then
 * passes the selected element, read for that draw, to the form. The model's edit event drives the
 * redraws. Each created form also goes into a module-wide list, so that they can be loaded ahead
 * of use.
 */
import { useEffect, useReducer } from 'react';
import { loadView } from '../../../../components/loadView';
import { createPaneProvider } from '../../../../components/panes/createPaneProvider';
import { HelpIcon } from '../../../../components/panes/HelpIcon';
import { OpenInNewTabButton } from '../../../../components/panes/OpenInNewTabButton';
import { PaneContentContainer } from '../../../../components/panes/PaneInner';
import type { PaneProps, PaneProvider } from '../../../../workbench/panes/PaneProvider';
import type { BpmnDocumentModel } from '../../document/BpmnDocumentModel';
import type { BpmnElement } from '../../shared/elements/BpmnElement';
import { RuntimeExpressionsHintLink } from '../../shared/runtimeExpressionsHint';
import type { PropertyPane } from '../paneTable';
import type { DisplayTest } from './displayTests';
import type { PaneForm, PaneFormProps } from './PaneForm';

/**
 * Filled by `createPropertyPane`, so `loadAllForms` reaches just the panes created before it is
 * called.
 */
const forms: { load(): Promise<unknown> }[] = [];

/** A pane whose form is still to be loaded grows under the pointer once it has it. */
export const loadAllForms = () => Promise.all(forms.map((form) => form.load()));

/** A row of the table as the workbench shows it. */
export function createPropertyPane([id, title, shouldBeDisplayed, help, loadForms, icons = {}]: PropertyPane): PaneProvider {
  // The last part of the id must equal a key of the loaded `forms`: an id ending in
  // "/PropertiesTimerStartEvent" picks that form. The assertions hide a mismatch from the compiler
  // until the module is loaded.
  const Form = loadView<PaneFormProps>(async () => (await loadForms()).forms[id.split('/').at(-1)!]!);
  forms.push(Form);
  // Has its prefix even when `help` is empty, so the header tests `help` itself before it shows
  // the icon.
  const helpId = `bpmn/properties/${help}`;
  return createPaneProvider(
    shouldBeDisplayed,
    title,
    (props) => <PaneContent {...props} shouldBeDisplayed={shouldBeDisplayed} Form={Form} paneTitle={title} helpId={helpId} />,
    (props) => <HeaderIcons {...props} {...icons} helpId={help && !icons.hidesHelp ? helpId : null} />,
  );
}

interface ContentProps extends PaneProps {
  shouldBeDisplayed: DisplayTest;
  Form: PaneForm;
  paneTitle: string;
  helpId: string;
}

function PaneContent({ quarrow, editorDocument, editorDocumentModel, shouldBeDisplayed, Form, ...texts }: ContentProps) {
  const model = editorDocumentModel as BpmnDocumentModel | null;
  // Stays above the early returns, because React needs the same hooks in the same order at every
  // draw.
  useRedraw(model);
  if (!editorDocument || !model?.isReadyForInteraction()) return null;
  if (!shouldBeDisplayed(editorDocument, model, quarrow)) return null; // the selection has changed since this drawing began
  const { selection } = model;
  const element = selection.getOnlyElementOrNull() as BpmnElement;
  return (
    <PaneContentContainer>
      <Form key={selection.getKey()} quarrow={quarrow} editorDocument={editorDocument} model={model} element={element} {...texts} />
    </PaneContentContainer>
  );
}

/** With every step, before the document has its new text: a field that shows an undone value would write it again. */
function useRedraw(model: BpmnDocumentModel | null): void {
  // The model stays the same object when it is edited, so a new count is what makes React draw
  // again.
  const [, draw] = useReducer((count: number) => count + 1, 0);
  // Another model gets its own subscription, and the cleanup ends the one to the model before.
  useEffect(() => {
    if (!model) return;
    if (!model.isReadyForInteraction()) model.onceInteractive(draw);
    const subscription = model.bpmnComponentAdapter.on('EVENT_BPMN_ADAPTER_EDITED', draw);
    return () => subscription.dispose();
  }, [model]);
}

/**
 * The icons entry of a row may be left out, hence the `Exclude`. Without exactly one selected
 * element there is no id, and the button for a new tab is not drawn.
 */
function HeaderIcons(props: PaneProps & Exclude<PropertyPane[5], undefined> & { helpId: string | null }) {
  const { quarrow, editorDocument, editorDocumentModel, takesExpression, fragment, Icon, helpId } = props;
  const elementId = (editorDocumentModel as BpmnDocumentModel | null)?.selection.getOnlyElementOrNull()?.id;
  return (
    <>
      {takesExpression && <RuntimeExpressionsHintLink quarrow={quarrow} requiresInterpolation={false} />}
      {Icon && <Icon {...props} />}
      {fragment && editorDocument && elementId && (
        <OpenInNewTabButton quarrow={quarrow} type={fragment} parentUri={editorDocument.uri} fragmentId={elementId} />
      )}
      {helpId && <HelpIcon quarrow={quarrow} id={helpId} />}
    </>
  );
}
