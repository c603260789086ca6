/*
 * Builds a BPMN modeler in which the editor's own classes join the kit's services or take their
 * place, and hands it back before any diagram is read. The module table pairs service names with
 * classes, and the kit's injector makes the instances. The table is shared, but each call gets a
 * new modeler with instances of its own. The modeler has to exist before the command handlers are
 * registered and the grid is recoloured, as both steps reach for things made during its
 * construction.
 */
import '../shared/diagramStyles';
import Modeler from 'bpmn-js/lib/Modeler';
import camundaBehaviors from 'camunda-bpmn-js-behaviors/lib/camunda-platform';
import camundaModdle from 'camunda-bpmn-moddle/resources/camunda.json';
import type CommandStack from 'diagram-js/lib/command/CommandStack';
import type Canvas from 'diagram-js/lib/core/Canvas';
import gridModule from 'diagram-js-grid';
import { diagramModule } from '../../../app-kit/diagram-drawing/diagramModule';
import { coloredElementsModule } from '../shared/coloredElementsModule';
import { cornerMinimapModule } from '../shared/cornerMinimapModule';
import { hoverZoomScrollModule } from '../shared/hoverZoomScrollModule';
import { keepSelectionModule } from '../shared/keepSelectionModule';
import { themeOptions } from '../shared/themeOptions';
import { ClickAfterDrag } from './customisations/ClickAfterDrag';
import { CompleteCopies } from './customisations/CompleteCopies';
import { CompleteTypeChange } from './customisations/CompleteTypeChange';
import { ConnectTool } from './customisations/ConnectTool';
import { CopiedPools } from './customisations/CopiedPools';
import { CustomContextPadProvider } from './customisations/contextPad';
import { DiagramModeling } from './customisations/DiagramModeling';
import { DiagramOrder } from './customisations/DiagramOrder';
import { DrawingOrder } from './customisations/DrawingOrder';
import { EntryButtons } from './customisations/EntryButtons';
import { ExactUndo } from './customisations/ExactUndo';
import { Exporter } from './customisations/Exporter';
import { ForeignBounds } from './customisations/ForeignBounds';
import { ForeignCalls } from './customisations/ForeignCalls';
import { ForeignDrawings } from './customisations/ForeignDrawings';
import { ForeignFlows } from './customisations/ForeignFlows';
import { ForeignParents } from './customisations/ForeignParents';
import { ForeignTargets } from './customisations/ForeignTargets';
import { MoveByKey } from './customisations/MoveByKey';
import { NameEditing } from './customisations/NameEditing';
import { NotesWithPools } from './customisations/NotesWithPools';
import { OpenName } from './customisations/OpenName';
import { PoolProcess } from './customisations/PoolProcess';
import { CustomPaletteProvider } from './customisations/palette';
import { RestingPointer } from './customisations/RestingPointer';
import { CustomPopupProvider } from './customisations/replaceMenu';
import { CustomRules } from './customisations/rules';
import { SpaceWithFlows } from './customisations/SpaceWithFlows';
import { SteadyContextPad } from './customisations/SteadyContextPad';
import { commandHandlers } from './handlers/commandHandlers';
import { SafeCommandStack } from './SafeCommandStack';

/**
 * What stands under __init__ is made together with the modeler even if no other service asks for
 * it, and each name there needs a definition, or the construction throws. A name that the kit uses
 * too, such as commandStack or modeling, replaces the kit's service for everybody who asks for it.
 * The value null switches a service off: whoever asks gets null, whereas deleting the line would
 * bring the kit's class back.
 */
const editorModule = {
  __init__: [
    'customRules',
    'customPaletteProvider',
    'customPopupProvider',
    'customContextPadProvider',
    'exporter',
    'completeCopies',
    'copiedPools',
    'completeTypeChange',
    'poolProcess',
    'notesWithPools',
    'exactUndo',
    'foreignBounds',
    'foreignCalls',
    'foreignFlows',
    'entryButtons',
    'clickAfterDrag',
    'connectTool',
  ],
  customRules: ['type', CustomRules],
  customPaletteProvider: ['type', CustomPaletteProvider],
  customPopupProvider: ['type', CustomPopupProvider],
  customContextPadProvider: ['type', CustomContextPadProvider],
  exporter: ['type', Exporter],
  completeCopies: ['type', CompleteCopies],
  copiedPools: ['type', CopiedPools],
  completeTypeChange: ['type', CompleteTypeChange],
  poolProcess: ['type', PoolProcess],
  notesWithPools: ['type', NotesWithPools],
  exactUndo: ['type', ExactUndo],
  entryButtons: ['type', EntryButtons],
  clickAfterDrag: ['type', ClickAfterDrag],
  connectTool: ['type', ConnectTool],
  commandStack: ['type', SafeCommandStack],
  contextPad: ['type', SteadyContextPad],
  mouse: ['type', RestingPointer],
  keyboardMoveSelection: ['type', MoveByKey],
  spaceTool: ['type', SpaceWithFlows],
  directEditing: ['type', OpenName],
  labelEditingProvider: ['type', NameEditing],
  foreignBounds: ['type', ForeignBounds],
  foreignCalls: ['type', ForeignCalls],
  foreignFlows: ['type', ForeignFlows],
  bpmnOrderingProvider: ['type', DiagramOrder],
  graphicsFactory: ['type', DrawingOrder],
  modeling: ['type', DiagramModeling],
  bpmnUpdater: ['type', ForeignParents],
  bpmnDiOrdering: ['value', null],
  subprocessCompatibility: ['type', ForeignDrawings], // instead of the one above, too
  dataInputAssociationBehavior: ['type', ForeignTargets],
  drilldownOverlayBehavior: ['value', null], // no button that leads into a collapsed subprocess
};

/** The whole modelling kit with the editor's own ways. It draws before it has a place in the page. */
export function createModeler(exporter: { name: string; version: string }): Modeler {
  // Of two modules that define the same name the later one counts, so editorModule stands last to
  // win over the kit and the modules before it. A key in themeOptions that is also set here would
  // replace the whole value, not merge with it.
  const modeler = new Modeler({
    additionalModules: [
      diagramModule,
      camundaBehaviors,
      gridModule,
      cornerMinimapModule,
      hoverZoomScrollModule,
      keepSelectionModule,
      coloredElementsModule,
      editorModule,
    ],
    moddleExtensions: { camunda: camundaModdle },
    exporter,
    canvas: { autoFocus: true },
    keyboard: { bind: false }, // the workbench binds them
    ...themeOptions,
  });
  const commandStack = modeler.get<CommandStack>('commandStack');
  // Registering makes an instance of the handler at once through the injector, so the services it
  // needs must be available by now. A name that the stack already knows throws: a handler of the
  // kit can't be replaced this way.
  for (const [name, handler] of Object.entries(commandHandlers)) commandStack.registerHandler(name, handler);
  const canvas = modeler.get<Canvas>('canvas').getContainer();
  // The selector matches the beginning of the id, so what follows may vary. The empty string
  // removes the inline colour and leaves the choice to the style sheets. Without the grid module
  // the query gives null and this line throws.
  canvas.querySelector<SVGElement>('[id^="djs-grid-pattern"] circle')!.style.fill = ''; // its own colour is for light paper only
  return modeler;
}
