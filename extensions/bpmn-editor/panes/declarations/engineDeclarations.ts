/**
 * Holds the part of the script declarations that does not depend on the diagram, as one constant
 * text of TypeScript with markdown in its comments. `buildDefaultDeclarations` joins it with the
 * generated types. `Token` refers to `Token__History`, which is not declared in this text, so it
 * only compiles together with one that declares it. The version note is inserted while the module
 * loads and lands inside comments, so it must not contain the characters that close one. Backticks
 * within the text need a backslash, because the whole is a template literal.
 */
const since19 = 'Requires an Engine at v19 or higher.';

/** What the engine offers to every script, whatever the diagram. */
export const engineDeclarations = `
type Token = {
  /** The current token. */
  current: object;
  /** The token history, keyed by the ids of the elements. */
  history: Token__History;
};
/**
 * Information about the engine.
 *
 * ${since19}
 */
type Engine = {
  /**
   * The id of the engine.
   *
   * ${since19}
   */
  id: string;
  /**
   * The name of the engine.
   *
   * ${since19}
   */
  name: string;
};
/**
 * Custom environmental settings from the configuration of the engine.
 *
 * ${since19}
 */
type Environment = Record<string, any>;
/**
 * Information about the process that is being executed.
 *
 * ${since19}
 */
type ProcessModel = {
  /**
   * The id of the definition that contains the process.
   *
   * ${since19}
   */
  definitionId: string;
  /**
   * The hash of the definition that contains the process.
   *
   * ${since19}
   */
  definitionHash: string;
  /**
   * The id of the process model.
   *
   * ${since19}
   */
  id: string;
  /**
   * Optional: The name of the process model.
   *
   * ${since19}
   */
  name?: string;
  /**
   * Optional: The version of the process model.
   *
   * ${since19}
   */
  version?: string;
};
type Identity = {
  /** The id of the user who owns the process instance. */
  userId: string;
  /** The auth token of the owner. */
  userToken: string;
  /** The name of the owner. */
  userName?: string;
  /** The e-mail address of the owner. */
  userEmail?: string;
  /** The token with which the process instance authorises itself at the authority. */
  token: string;
  /** The claims that are granted to the identity, by their names. */
  claims: { [claimName: string]: any };
};
/**
 * Information about the engine.
 *
 * ${since19}
 */
declare const engine: Engine;
/**
 * Custom environmental settings.
 *
 * ${since19}
 */
declare const environment: Environment;
/** The process token. */
declare const token: Token;
/** The process model that is being executed. */
declare const processModel: ProcessModel;
/** Available in token expressions: information about the owner of the process instance. */
declare const identity: Identity;
/** Metadata to read and write about the process instance. */
declare const processInstanceMetadata: {
  id: string;
  parentProcessInstanceId?: string;
  [key: string]: string;
};
/** How many times the current flow node was executed in the process instance. */
declare const flowNodeExecutionCount: number;
/**
 * The current version of the process.
 *
 * @deprecated Use \`processModel.version\`.
 */
declare const processModelVersion: string;
/** Metadata to read about the correlation. */
declare const correlationMetadata: {
  [key: string]: string;
  /** The correlation id. */
  id: string;
};
/**
 * The correlation id.
 *
 * @deprecated Use \`correlationMetadata.id\`.
 */
declare const correlationId: string;
/** The current index. Only available for loop markers. */
declare const currentLoopIndex: number;
/** The total number of elements in the loop. Only available for loop markers. */
declare const totalLoopElements: number;
/** The previous results in the loop. Only available for loop markers. */
declare const loopResults: any[];
`;
