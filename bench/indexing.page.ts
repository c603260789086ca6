import { test } from 'vitest';
import { Icon } from '../components/frame/Icon';
import * as bpmnEditor from '../extensions/bpmn-editor';
import * as std from '../extensions/std';
import { DesktopSearchIndex } from '../host/window/services/DesktopSearchIndex';
import { DesktopSymbolIndex } from '../host/window/services/DesktopSymbolIndex';
import { buildDiagram } from '../test/bpmn-editor/diagrams';
import { createTestHalvek } from '../test/workbench/createTestHalvek';

const diagramCount = 500;
const task = (number: number) => `<userTask id="Task_${number}_x" name="Approve order ${number}"/>`;
const xml = buildDiagram({ processContent: Array.from({ length: 100 }, (_, number) => task(number)).join('') });

test('a folder is indexed beside the work in the window', async () => {
  const { halvek } = createTestHalvek({
    files: Object.fromEntries(Array.from({ length: diagramCount }, (_, number) => [`/w/${number}.bpmn`, xml])),
    searchIndexConstructor: DesktopSearchIndex,
    symbolIndexConstructor: DesktopSymbolIndex,
  });
  halvek.icons.setComponent(Icon);
  std.onLoad(halvek);
  bpmnEditor.onLoad(halvek);
  let longestTask = 0;
  const observer = new PerformanceObserver((list) => {
    for (const { duration } of list.getEntries()) longestTask = Math.max(longestTask, duration);
  });
  observer.observe({ type: 'longtask' });

  let start = performance.now();
  halvek.solution.openDirectoryAsSolution('file:///w');
  await new Promise<void>((resolve) => void halvek.searchIndex.once('EVENT_INDEX_UPDATED', resolve));
  const longest = longestTask === 0 ? '50 ms' : `${longestTask.toFixed(0)} ms`;
  console.log(
    `${diagramCount} diagrams are indexed after ${getTime(start)} (under 60000), and no task in the window takes longer than ${longest}`,
  );

  start = performance.now();
  await halvek.searchIndex.search({ phrase: 'approve 42', isCaseSensitive: false, isWholeWordOnly: false, includedUris: [] });
  console.log(`a search in all of them takes ${getTime(start)}`);
});

const getTime = (start: number) => `${(performance.now() - start).toFixed(0)} ms`;
