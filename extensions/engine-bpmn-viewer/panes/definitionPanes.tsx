/*
 * Draws the panes about the diagram as a whole, its processes and a selected pool. The list of
 * processes is taken from the elements on the canvas, while details such as hash and version come
 * from the definition and the process model. Rows for processes and start events lead back to the
 * canvas by selecting an element and zooming to it. The pane of a pool also offers commands that
 * act on the engine.
 */
import type { Element } from 'bpmn-js/lib/model/Types';
import { ElementRow } from '../../../components/panes/ElementRow';
import { getHumanizedDateTime } from '../../engine-core/shared/dateTimes';
import { CommandLink, Field, fields } from '../../engine-core/shared/panes/fields';
import { KindIcon } from '../../engine-core/shared/panes/flowLinks';
import { JumpToSymbolInSolutionLink } from '../../engine-core/shared/panes/JumpToSymbolInSolutionLink';
import { ofRecord, type PaneContext, type PaneForm, type RecordContext } from './PaneForm';

/** The diagram as a whole, and its processes. */
export const definitionPanes = {
  ProcessDefinitionInfo: {
    // The row for the process instance is spread in conditionally, so it is left out when the
    // viewer was opened without one.
    draw({ quarrow, definition, model: { requestedProcessInstanceId } }) {
      const { id, hash, exporter, exporterVersion, deployedAt, deployedByUserId } = definition;
      return (
        <>
          <Field label="Definition ID" link={<JumpToSymbolInSolutionLink quarrow={quarrow} definitionId={id} />} value={id} />
          {fields({
            Hash: hash,
            'Exported by': exporter,
            'Exporter Version': exporterVersion,
            ...(requestedProcessInstanceId && { 'Process Instance ID': requestedProcessInstanceId }),
            'Deployed at': getHumanizedDateTime(deployedAt),
            'Deployed by': deployedByUserId,
          })}
        </>
      );
    },
  } satisfies PaneForm,
  ProcessDefinitionProcesses: {
    // Asks the registry of the canvas, since the ids in the rows must belong to elements that can
    // be selected there.
    draw(context) {
      const elements = context.model.bpmnViewerComponentAdapter.getElementRegistry().getAll() as Element[];
      const pools = elements.filter(({ type }) => type === 'bpmn:Participant');
      const processes = elements.filter(({ type }) => type === 'bpmn:Process'); // each has a diagram of its own
      // A single process without a pool leaves nothing to choose, so the list stays empty. No
      // pools and two processes give two rows, and one pool is enough for a row.
      if (pools.length === 0 && processes.length < 2) return [];
      // A pool is labelled with the name of the process it refers to, then with its own name, then
      // with the placeholder. The click passes the element's own id, even where the sublabel shows
      // that of the referenced process.
      return [...pools, ...processes].map(({ id, businessObject: { name, processRef } }) => (
        <ElementRow
          key={id}
          title="Select Process"
          icon={<KindIcon type="bpmn:Participant" />}
          label={processRef?.name || name || <em>Untitled Process</em>}
          sublabel={processRef?.id ?? id}
          onClick={() => show(context, id)}
        />
      ));
    },
  } satisfies PaneForm,
  ProcessModelInfo: ofRecord('Participant', drawProcessModel),
  ProcessModelStartEvents: ofRecord('Participant', (context) =>
    context.selected.processModel
      ?.getStartEvents()
      .map(({ id, name, bpmnType }) => (
        <ElementRow
          key={id}
          title="Select Start Event"
          icon={<KindIcon type={bpmnType} />}
          label={name || <em>Untitled Start Event</em>}
          sublabel={id}
          onClick={() => show(context, id)}
        />
      )),
  ),
};

/**
 * Selects at once and does not wait for the zoom, so callers return before the view has settled.
 */
function show({ model }: PaneContext, elementId: string): void {
  model.selectElement(elementId);
  void model.zoomToElements([elementId]);
}

function drawProcessModel({ quarrow, model, definition, selected }: RecordContext<'Participant'>) {
  const { id, name, processModel } = selected;
  const link = (elementId: string) => <JumpToSymbolInSolutionLink quarrow={quarrow} definitionId={definition.id} elementId={elementId} />;
  // A pool without a process model can still be identified, but has no version, state or instances
  // to show.
  if (!processModel) {
    return (
      <>
        <Field label="Participant ID" link={link(id)} value={id} />
        {fields({ Name: name })}
      </>
    );
  }
  const { engineUrl } = model;
  // Besides its value, this decides the caption of the button, which appears for the most recent
  // version of the diagram only.
  const { isExecutable } = processModel;
  return (
    <>
      <Field label="Model ID" link={link(processModel.id)} value={processModel.id} />
      {fields({ Name: processModel.name, Version: processModel.version })}
      <Field
        label="Is Executable"
        link={
          model.isMostRecentDiagramVersion && <EnableButton {...{ quarrow, engineUrl, processModelId: processModel.id, isExecutable }} />
        }
        value={isExecutable ? 'True' : 'False'}
      />
      {fields({ 'Is Singleton': processModel.isSingleton ? 'True' : 'False' })}
      <hr />
      <CommandLink
        quarrow={quarrow}
        command="engineRemoteBpmnViewer.showProcessInstancesForProcessModel"
        args={[engineUrl, processModel.id]}
      >
        Show all Process Instances
      </CommandLink>
    </>
  );
}

interface EnableButtonProps extends Pick<PaneContext, 'quarrow'> {
  engineUrl: string;
  processModelId: string;
  isExecutable: boolean;
}

/**
 * Everything except quarrow is gathered into one object, which is the command's single argument. A
 * prop added to this component would therefore reach the command as well.
 */
function EnableButton({ quarrow: { commands }, ...args }: EnableButtonProps) {
  // The check and the execution get the same argument, so the button is disabled exactly when the
  // command reports itself disabled for this model.
  const command = 'engine.toggleProcessModelEnabled';
  return (
    <button
      type="button"
      className="btn btn-sm"
      disabled={!commands.isCommandEnabled(command, [args])}
      onClick={() => commands.executeCommand(command, [args])}
    >
      {args.isExecutable ? 'Disable' : 'Enable'}
    </button>
  );
}
