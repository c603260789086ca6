/*
 * Builds the commands that deploy BPMN diagrams to an engine and start their processes there.
 * Apart from forceDeployBpmnFromFiles, which sends files straight away, a deployment settles its
 * engine, saves, prepares what is to follow, sends, and goes on only if sending succeeded. Single
 * diagrams take this path through deploy, whole solutions through deploySolutionAnd. The closure
 * of createCommands holds the state: the engines busy with a solution, and for each command
 * wrapped by oneAtATime its unfinished runs. The two button commands do no work themselves but
 * pass on to other commands of the table.
 */
import { assertNotNull } from '../../base/assertNotNull';
import type { CommandContext } from '../../workbench/commands/CommandContext';
import type { CommandTable } from '../../workbench/commands/registerCommands';
import type { EditorDocument } from '../../workbench/editors/EditorDocument';
import type { Halvek } from '../../workbench/Halvek';
import { chooseEngine, saveForDeployment, tryToDeploy } from '../engine-core/shared/deployment';
import { reportDeployment } from '../engine-core/shared/reportDeployment';
import { remindOfWaiting } from '../engine-core/shared/tellWhileWaiting';
import { deployFiles, deploySolutionWithProgress } from './deploySolution';
import { findViewedEngineUrl, getDefinitionsId, isDiagram, isSolutionDiagram, isViewer } from './documents';
import type { MenuBarEngine } from './MenuBarEngine';
import { canStartViewedProcess, prepareStart, type StartKind, startViewedProcess } from './startCurrentProcess';

type CommandRow = CommandTable[string];

/** Reads from a document what the answer needs. The answer is called once the engine has the diagram: the tab may be closed by then. */
type Preparation = (halvek: Halvek, editorDocument: EditorDocument, engineUrl: string) => Promise<() => unknown>;

/** What a command does with the focused document. */
type Run = (halvek: Halvek, editorDocument: EditorDocument, engineUrl: string) => Promise<void>;

/** `engine` is where the quick commands deploy to. */
export function createCommands(engine: MenuBarEngine): CommandTable {
  /** The engines to which a solution is being deployed. One that never answers must not hold up the others. */
  const deployingTo = new Set<string | null>();

  /** Who has used an engine has chosen it: the same key goes there again, whatever is listed meanwhile. */
  const takeEngineUrl = (): string => {
    const currentEngineUrl = engine.getUrl();
    assertNotNull(currentEngineUrl, 'currentEngineUrl');
    // Choosing the URL that is current anyway looks idle, but it turns a mere default into a
    // choice that stays.
    engine.choose(currentEngineUrl);
    return currentEngineUrl;
  };
  const canDeploy = ({ editors }: Halvek) => {
    const focused = editors.getFocusedEditorDocument();
    // isDiagram is false for null, so the focused document can be read without another check
    // behind it.
    return engine.isReady() && isDiagram(focused) && focused!.metadata.isUnreadable !== true;
  };
  // A viewer is no diagram for canDeploy, so it gets its own way in: the engine must be ready and
  // the viewer's start command enabled.
  const canStart = (halvek: Halvek) => canDeploy(halvek) || (engine.isReady() && canStartViewedProcess(halvek));
  // Only the engine that is current now counts: while a solution goes to engine A, switching to
  // engine B enables the command again.
  const canDeploySolution = ({ solution }: Halvek) => engine.isReady() && !deployingTo.has(engine.getUrl()) && solution.hasOpenSolution();
  const canDeploySolutionAndStart = (halvek: Halvek) =>
    canDeploySolution(halvek) && isSolutionDiagram(halvek, halvek.editors.getFocusedEditorDocument());

  async function deploySolutionAnd(halvek: Halvek, engineUrl: string, prepare: () => Promise<() => unknown>): Promise<void> {
    const viewed = halvek.editors.getFocusedEditorDocument(); // questions while saving show other documents
    // Only open documents can hold unsaved changes. The deployment itself reads the diagrams of
    // the solution from their files, closed ones included.
    const diagrams = halvek.editors.getOpenEditorDocuments().filter((editorDocument) => isSolutionDiagram(halvek, editorDocument));
    if (!(await saveForDeployment(halvek, diagrams))) {
      console.warn('Aborting deployment. Not all diagrams were saved.');
      return;
    }
    // Comes after saving and before sending, so that a start is prepared from the model as it was
    // saved.
    const goOn = await prepare();
    deployingTo.add(engineUrl);
    // Goes out after the set has changed, so that whoever asks canDeploySolution again because of
    // it gets the new answer.
    halvek.events.emit('unspecifiedGlobalUpdate');
    // finally also runs when the deployment rejects. Otherwise the URL would stay in the set and
    // the solution commands would remain disabled for this engine.
    const isDeployed = await deploySolutionWithProgress(halvek, engineUrl, viewed?.uri).finally(() => {
      deployingTo.delete(engineUrl);
      halvek.events.emit('unspecifiedGlobalUpdate');
    });
    if (isDeployed) await goOn();
  }

  const deploySolutionAndReport = (halvek: Halvek, engineUrl: string): Promise<void> => {
    const { name } = halvek.solution.getSolution()!;
    // A report on a solution needs nothing from a document model, so the preparation only hands
    // back the function that reports.
    return deploySolutionAnd(halvek, engineUrl, async () => () => reportDeployment(halvek, name, engineUrl));
  };

  /** The document may lose the focus while it is deployed: what is started is what was deployed. */
  const deploySolutionAndStart = (halvek: Halvek, kind: StartKind): Promise<void> => {
    // Both are read before the first await, so a change of focus or engine during saving no longer
    // matters to this run.
    const [editorDocument, engineUrl] = [getFocusedDocument(halvek), takeEngineUrl()];
    return deploySolutionAnd(halvek, engineUrl, () => prepareStart(halvek, editorDocument, engineUrl, kind));
  };

  /**
   * A key that is held down, or pressed again while the user is asked something, must not start a second process of the same document. Who
   * turns to another engine need not wait for the first.
   */
  const oneAtATime = (run: Run): CommandRow['run'] => {
    // Created once for each command row, so a run of one command doesn't hold back another command
    // on the same document.
    const running = new Set<{ editorDocument: EditorDocument; engineUrl: string; end: Promise<void> }>();
    return (halvek) => {
      const editorDocument = getFocusedDocument(halvek);
      // A viewer names its engine in its own URI. takeEngineUrl is then not called, and the chosen
      // engine stays as it was.
      const engineUrl = findViewedEngineUrl(editorDocument) ?? takeEngineUrl();
      // Entries are objects, which a Set compares by identity, so both fields have to be compared
      // by hand. The same document with another engine URL is no match and starts a run of its
      // own.
      const current = [...running].find((other) => other.editorDocument === editorDocument && other.engineUrl === engineUrl);
      if (current) {
        remindOfWaiting(engineUrl);
        // The second caller gets the promise of the first run, and so ends or fails together with
        // it.
        return current.end;
      }
      // The callback names next before its declaration. That works because it runs only after the
      // promise has settled, when next has long been assigned. It also runs after a failure, so
      // the command can be tried again.
      const end = run(halvek, editorDocument, engineUrl).finally(() => running.delete(next));
      const next = { editorDocument, engineUrl, end };
      running.add(next);
      return end;
    };
  };

  // For rows that need a diagram to send: canDeploy turns viewers away. The preparation is put
  // behind the three arguments that oneAtATime passes on.
  const deployAnd = (search: string, prepare: Preparation): CommandRow => ({
    search,
    enabled: canDeploy,
    run: oneAtATime((...args) => deploy(...args, prepare)),
  });

  /** What a viewer shows is deployed already. */
  const deployAndStart = (search: string, kind: StartKind): CommandRow => ({
    search,
    enabled: canStart,
    run: oneAtATime((halvek, editorDocument, engineUrl) =>
      isViewer(editorDocument)
        ? startViewedProcess(halvek, editorDocument, kind)
        : deploy(halvek, editorDocument, engineUrl, (...args) => prepareStart(...args, kind)),
    ),
  });

  // Neither saves nor deploys: the process is started as the engine already knows it. prepareStart
  // handles diagrams and viewers alike, hence canStart.
  const startOnly = (search: string, kind: StartKind): CommandRow => ({
    search,
    enabled: canStart,
    run: oneAtATime(async (...args) => {
      const start = await prepareStart(...args, kind);
      await start();
    }),
  });

  return {
    'engineMenubar.forceDeployBpmnFromFiles': { run: deployFiles },
    'engineMenubar.quickDeploySolutionAndStartCurrentProcessInDebugger': {
      search: 'Engine: Quick Deploy All Processes in Solution & Start Current Process in Debugger',
      withContext: true,
      enabled: canDeploySolutionAndStart,
      // A mouse click with the useCustomStart modifier gives 'customStart'. A key press, or a call
      // without context, gives 'start'.
      run: (halvek, context?: CommandContext) =>
        deploySolutionAndStart(halvek, hasModifier(halvek, context, 'useCustomStart') ? 'customStart' : 'start'),
    },
    'engineMenubar.quickDeploySolutionAndCustomStartCurrentProcessInDebugger': {
      search: 'Engine: Quick Deploy All Processes in Solution & Custom Start Current Process in Debugger ...',
      enabled: canDeploySolutionAndStart,
      run: (halvek) => deploySolutionAndStart(halvek, 'customStart'),
    },
    'engineMenubar.quickDeploySolution': {
      search: 'Engine: Quick Deploy All Processes in Solution',
      enabled: canDeploySolution,
      run: (halvek) => deploySolutionAndReport(halvek, takeEngineUrl()),
    },
    'engineMenubar.quickStartButton': button('engineMenubar.quickDeployAndStartCurrentProcessInDebugger', {
      useCustomStart: 'engineMenubar.quickDeployAndCustomStartCurrentProcessInDebugger',
    }),
    'engineMenubar.quickDeployButton': button('engineMenubar.quickDeployCurrentProcess', {
      openAfterDeploy: 'engineMenubar.quickDeployAndOpenCurrentProcess',
    }),
    'engineMenubar.quickDeployAndStartCurrentProcessInDebugger': deployAndStart(
      'Engine: Quick Deploy & Start Current Process in Debugger',
      'start',
    ),
    'engineMenubar.quickDeployAndCustomStartCurrentProcessInDebugger': deployAndStart(
      'Engine: Quick Deploy & Custom Start Current Process in Debugger ...',
      'customStart',
    ),
    'engineMenubar.quickDeployCurrentProcess': deployAnd(
      'Engine: Quick Deploy Current Process',
      async (halvek, editorDocument, engineUrl) => {
        // Read during preparation, because the report is made after the deployment, when the model
        // may be gone with its tab.
        const processDefinitionId = await getDefinitionsId(halvek, editorDocument);
        return () => reportDeployment(halvek, halvek.files.getFilename(editorDocument.uri), engineUrl, processDefinitionId);
      },
    ),
    'engineMenubar.quickDeployAndOpenCurrentProcess': deployAnd(
      'Engine: Quick Deploy Current Process & Open in Remote Viewer',
      async (halvek, editorDocument, engineUrl) => {
        const processDefinitionId = await getDefinitionsId(halvek, editorDocument);
        return () => halvek.commands.executeCommand('tolvaneBrowser.openRemoteDiagram', [{ engineUrl, processDefinitionId }]);
      },
    ),
    'engineMenubar.startCurrentProcessInDebugger': startOnly('Engine: Start Current Process in Debugger', 'start'),
    'engineMenubar.customStartCurrentProcessInDebugger': startOnly('Engine: Custom Start Current Process in Debugger ...', 'customStart'),
    'engineMenubar.customDeployCurrentSolution': {
      search: 'Engine: Deploy Solution ...',
      // Asks for no ready engine, unlike the quick commands, since the user picks one in the next
      // step.
      enabled: ({ solution }) => solution.hasOpenSolution(),
      async run(halvek) {
        const engineUrl = await chooseEngine(halvek, 'Deploy Solution', [engine.getUrl()]);
        // Without an answer nothing is saved or sent. The answer is not handed to engine.choose,
        // so the quick commands keep their target.
        if (engineUrl) await deploySolutionAndReport(halvek, engineUrl);
      },
    },
    'engineMenubar.setEngineUrl': { run: (_halvek, engineUrl: string) => engine.choose(engineUrl) },
    'engineMenubar.getEngineUrl': { run: () => engine.getUrl() },
  };
}

function getFocusedDocument({ editors }: Halvek): EditorDocument {
  const focusedEditorDocument = editors.getFocusedEditorDocument();
  // The enabled checks of the commands that come here are false without a focused document, so
  // this fails only for a caller that passes them by.
  assertNotNull(focusedEditorDocument, 'focusedEditorDocument');
  return focusedEditorDocument;
}

/** Deploys a diagram and goes on with it once the engine has it. */
async function deploy(halvek: Halvek, editorDocument: EditorDocument, engineUrl: string, prepare: Preparation): Promise<void> {
  // If saving doesn't succeed, the command ends here: nothing has been prepared or sent yet.
  if (!(await saveForDeployment(halvek, [editorDocument]))) return;
  const { uri } = editorDocument;
  const goOn = await prepare(halvek, editorDocument, engineUrl);
  // goOn runs only when tryToDeploy answers true, so no process is started and no success reported
  // after a failed deployment.
  if (await tryToDeploy(halvek, () => deployFiles(halvek, [uri], engineUrl))) await goOn();
}

/** Runs the command, or the one of the modifier key that was held. */
function button(command: string, commandsByModifier: Record<string, string>): CommandRow {
  return {
    withContext: true,
    // One check serves the modifier too, because the commands paired here share the same enabled
    // condition.
    enabled: ({ commands }) => commands.isCommandEnabled(command),
    run(halvek, context?: CommandContext) {
      // With Shift held on the start button, useCustomStart is found and leads to the custom
      // start. When no name matches, modifier is undefined and the plain command runs.
      const modifier = Object.keys(commandsByModifier).find((name) => hasModifier(halvek, context, name));
      return halvek.commands.executeCommand(modifier ? commandsByModifier[modifier]! : command);
    },
  };
}

function hasModifier({ clickModifierKeys }: Halvek, context: CommandContext | undefined, modifier: string): boolean {
  // The type is tested first, so the mouse event is read only from a mouse context. A modifier
  // missing from the result is undefined and counts as not held.
  return context?.type === 'mouse' && clickModifierKeys.getModifiersForEvent(context.mouseEvent as MouseEvent)[modifier] === true;
}
