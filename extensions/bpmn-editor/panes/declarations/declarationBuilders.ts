/*
 * Builds the TypeScript declarations that the code editor gets for the scripts of an element. The
 * default text joins fixed declarations for view models and engine with types made from the
 * diagram: the token history and the data objects in reach. The other two builders append one more
 * name to that text or replace it by the event payload alone.
 */
import { assertNotNull } from '../../../../base/assertNotNull';
import { buildCommandLink } from '../../../../workbench/commands/commandLinks';
import type { BpmnElement, BpmnElementType } from '../../shared/elements/BpmnElement';
import { BpmnElementKind as Kind } from '../../shared/elements/BpmnElementKind';
import { escapeForComment } from '../../shared/flowNodeViewModels';
import { activityKinds } from '../kinds';
import { collectVisibleDataObjects } from './collectVisibleDataObjects';
import { engineDeclarations } from './engineDeclarations';
import { viewModelDeclarations, viewModelTypeNameForElementType } from './viewModelDeclarations';

/**
 * The element may be null. The default text then uses the general view model and lists all data
 * objects, while the trigger value requires an element.
 */
type BuildDeclarations = (documentUri: string, elements: BpmnElement[], element: BpmnElement | null) => string;

/** Each text is TypeScript for the code editor; its comments are markdown, which is shown beside the names. */
export const declarationBuilders = {
  default: buildDefaultDeclarations,
  dataObject: (...args) => `${buildDefaultDeclarations(...args)}
/** The data object that is written. */
declare const currentDataObject: { [key: string]: string };
`,
  triggerValue: (_documentUri, _elements, element) => {
    assertNotNull(element, 'selectedElement');
    // The part after the slash names the event: 'StartEvent/Signal' gives 'Signal'. A type without
    // a slash falls back to 'Message'.
    const [, event = 'Message'] = element.type.split('/'); // a receive task waits for one
    return `/** The payload sent with the ${event}. */
declare const eventPayload: Record<string, any> | null;
`;
  },
} satisfies Record<string, BuildDeclarations>;

/** Their results are in the token's history. */
const kindsWithResult = new Set<BpmnElementType>([...activityKinds, Kind.StartEvent]);

/**
 * The history takes elements from the whole diagram, whereas the data objects depend on where the
 * element lies. `Token__History` must be declared here, since the engine's declarations refer to
 * it.
 */
function buildDefaultDeclarations(documentUri: string, elements: BpmnElement[], element: BpmnElement | null): string {
  const history = elements.filter(({ type }) => kindsWithResult.has(type));
  return `${viewModelDeclarations}
type Token__History = ${buildMembers(documentUri, history)};
${engineDeclarations}
/** The view model of the flow node that is being executed. */
declare const currentFlowNode: ${viewModelTypeNameForElementType(element?.type)};
type DataObjects = ${buildMembers(documentUri, collectVisibleDataObjects(elements, element?.id))};
/** The data objects in reach of the flow node, by their element ids. */
declare const dataObjects: DataObjects;
`;
}

function buildMembers(documentUri: string, elements: BpmnElement[]): string {
  const members = elements.map(({ id, name }) => {
    // A bare parenthesis could end the address of the markdown link early, so both kinds are
    // percent-encoded.
    const link = buildCommandLink('std.editor.gotoSymbolInDocument', [documentUri, id]).replace(/[()]/g, escapeForAddress);
    return `  /**
   * *Element ID:* ${escapeForComment(id)}
   *
   * *Element Name:* ${name?.trim() ? escapeForComment(name) : '*none*'}
   *
   * [Jump to Element in Solution](${link})
   */
  ${JSON.stringify(id)}: object;
`;
  });
  // Without elements this yields empty braces, which is still a valid type.
  return `{\n${members.join('')}}`;
}

/**
 * '(' has the code 40, hexadecimal 28, and becomes '%28'; ')' becomes '%29'.
 */
const escapeForAddress = (character: string) => `%${character.charCodeAt(0).toString(16)}`;
