/*
 * Fetches the stored executions of one process model for a time range, works out runtime and cost
 * figures from them and hands these to the diagram and the inspector panel. Viewer holds the state
 * both share: the time range starts the fetch, the records become three services, and the same
 * heatmap service goes to both children. The selection takes the opposite way, from the diagram up
 * to the state and down into the panel.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { DiagramDocumentationInspector } from '../documentation-inspector/DiagramDocumentationInspector';
import { getPageParameter, setPageParameter } from '../editPageQuery';
import { InspectorPanel } from '../process-instance-inspector/InspectorPanel';
import { InspectorToolbar, TokenInspectorButton } from '../process-instance-inspector/InspectorToolbar';
import { HeatmapInspector } from './HeatmapInspector';
import { HeatmapService } from './HeatmapService';
import { ProcessCostsService } from './ProcessCostsService';
import { RuntimeService } from './RuntimeService';
import type { ProcessModel, StoredProcessInstanceRecord } from './records';
import { type HeatmapTimeRange, readTimeRange, writeTimeRange } from './timeRange';

export interface ProcessModelHeatmapViewerProps {
  processModel: ProcessModel;
  /** Gives what the host application has stored of the executions in the time range. */
  getInstancesFromDatabase?(
    processModelId: string,
    hash: string,
    options: { timeRange: HeatmapTimeRange },
  ): Promise<StoredProcessInstanceRecord[]>;
}

interface Figures {
  runtimeService: RuntimeService;
  processCostsService: ProcessCostsService;
  heatmapService: HeatmapService;
}

/** Colours the diagram of a process model by how long its flow nodes took or what they cost. */
export const ProcessModelHeatmapViewer = (props: ProcessModelHeatmapViewerProps) => <Viewer key={props.processModel.hash} {...props} />;

/**
 * Mounted under the hash of the model as its key, so a model with another hash starts afresh: no
 * figures, no chosen type, no selection, and the time range read again from the address.
 */
function Viewer({ processModel, getInstancesFromDatabase }: ProcessModelHeatmapViewerProps) {
  const { processModelId, hash, xml, flowNodes } = processModel;
  const [timeRange, setTimeRange] = useState(readTimeRange);
  const [isPanelOpen, setPanelOpen] = useState(() => getPageParameter('heatmapInspector') === 'true');
  const [figures, setFigures] = useState<Figures | null>(null);
  const [chosenType, setChosenType] = useState<string | null>(null);
  const [selectedElementIds, setSelectedElementIds] = useState<string[]>([]);

  // Reads the latest figures and process model without making them dependencies of the effect
  // below. As a dependency, figures would restart the effect after each load, since every load
  // sets a new object, and the fetching would not end.
  const showRecords = useEffectEvent((records: StoredProcessInstanceRecord[]) => {
    const runtimeService = new RuntimeService(records, hash);
    const processCostsService = new ProcessCostsService(records, flowNodes);
    // Created with the first records and kept from then on. Later loads update this same object,
    // so whoever holds it sees the new figures, while the other two services are replaced.
    const heatmapService = figures?.heatmapService ?? new HeatmapService(runtimeService, processCostsService, processModel);
    if (figures) heatmapService.updateHeatmapService(runtimeService, processCostsService, processModel);
    setFigures({ runtimeService, processCostsService, heatmapService });
  });
  useEffect(() => {
    let isWanted = true;
    const load = async () => {
      // Without a loader, an id or a hash nothing is fetched. If that holds from the start,
      // figures stay null and neither toolbar nor panel is drawn.
      if (!getInstancesFromDatabase || !processModelId || !hash) return;
      const records = await getInstancesFromDatabase(processModelId, hash, { timeRange });
      if (isWanted) showRecords(records);
    };
    void load();
    return () => {
      isWanted = false; // another time range was chosen meanwhile
    };
  }, [getInstancesFromDatabase, processModelId, hash, timeRange]);

  const togglePanel = () => {
    setPanelOpen(!isPanelOpen);
    // Still the value from before the click: closing passes null, opening passes 'true', which the
    // initial state above looks for.
    setPageParameter('heatmapInspector', isPanelOpen ? null : 'true');
  };
  // Matters until the user picks a type: costs without runtimes select 'processcosts', anything
  // else 'runtime', also while figures is still null.
  const hasOnlyCosts = figures?.heatmapService.hasCostEntry() && !figures.heatmapService.hasRuntimeEntry();
  const heatmapType = chosenType ?? (hasOnlyCosts ? 'processcosts' : 'runtime');

  return (
    <div className="app-sdk-inspector">
      {figures && (
        <>
          <InspectorToolbar>
            <TokenInspectorButton isOpen={isPanelOpen} open={togglePanel} close={togglePanel} />
          </InspectorToolbar>
          <InspectorPanel isOpen={isPanelOpen}>
            <HeatmapInspector
              {...figures}
              processModel={processModel}
              heatmapType={heatmapType}
              setHeatmapType={setChosenType}
              timeRange={timeRange}
              setTimeRange={(chosen) => {
                // Changing the state reruns the effect and so loads the records; the address keeps
                // the choice for the next mount.
                setTimeRange(chosen);
                writeTimeRange(chosen);
              }}
              selectedInstance={selectedElementIds[0]}
            />
          </InspectorPanel>
        </>
      )}
      <DiagramDocumentationInspector
        xml={xml}
        heatmapService={figures?.heatmapService}
        showHeatmap={figures !== null && figures.processCostsService.getProcessInstanceCount() > 0}
        heatmapType={heatmapType}
        setSelectedElementIds={setSelectedElementIds}
      />
    </div>
  );
}
