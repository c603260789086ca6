export enum LogLevel {
  trace = 'trace',
  debug = 'debug',
  info = 'info',
  warn = 'warn',
  error = 'error',
}

type LogObject = Record<string, unknown>;

const levels = Object.values(LogLevel);
const process = (globalThis as { process?: { env: Record<string, string | undefined>; versions?: { node?: string } } }).process;
const runsInNode = Boolean(process?.versions?.node);

/**
 * `minLogLevel`, `engineId` and `hostname` are read at every record. Node takes them from the environment of the process; a page has
 * none, and its start fills this record.
 */
export const logEnvironment: Record<string, string | undefined> = process?.env ?? {};

let globalLogObjects: LogObject = {};

/** Replaces the fields that every record of every logger carries. */
export function setGlobalLogObjects(logObjects: LogObject): void {
  globalLogObjects = logObjects;
}

export function getGlobalLogObjects(): LogObject {
  return globalLogObjects;
}

/** Writes one object per record: to the console of a page, as a line of JSON elsewhere. */
export class Logger {
  constructor(
    readonly namespace: string,
    private defaultLogObject: LogObject = {},
  ) {}

  error(message: string, logObject?: LogObject): void {
    this.logForLevel(message, LogLevel.error, logObject);
  }

  warn(message: string, logObject?: LogObject): void {
    this.logForLevel(message, LogLevel.warn, logObject);
  }

  info(message: string, logObject?: LogObject): void {
    this.logForLevel(message, LogLevel.info, logObject);
  }

  debug(message: string, logObject?: LogObject): void {
    this.logForLevel(message, LogLevel.debug, logObject);
  }

  trace(message: string, logObject?: LogObject): void {
    this.logForLevel(message, LogLevel.trace, logObject);
  }

  logForLevel(message: string, level: `${LogLevel}`, logObject?: LogObject): void {
    if (!this.logLevelAsNumber(level) || !this.shouldLog(level) || (level === 'trace' && !runsInNode)) return;
    const { engineId, hostname } = logEnvironment;
    const record = {
      levelName: level,
      namespace: this.namespace,
      message,
      ...(engineId && { engineId }),
      ...(hostname && { hostname }),
      ...globalLogObjects,
      ...this.defaultLogObject,
      ...logObject,
    };
    const safeRecord = Object.fromEntries(Object.entries(record).map(([name, value]) => [name, describeError(value)]));
    if (runsInNode) console.log(JSON.stringify({ time: new Date().toISOString(), ...safeRecord }));
    else console[level](safeRecord);
  }

  addToDefaultLogObject(name: string, value: unknown): void {
    this.defaultLogObject = { ...this.defaultLogObject, [name]: value };
  }

  removeFromDefaultLogObject(name: string): void {
    const { [name]: _, ...others } = this.defaultLogObject;
    this.defaultLogObject = others;
  }

  shouldLog(level: string): boolean {
    return this.logLevelAsNumber(logEnvironment.minLogLevel ?? LogLevel.debug) <= this.logLevelAsNumber(level);
  }

  /** 1 for trace to 5 for error, 0 for anything else. */
  logLevelAsNumber(level: string): number {
    return levels.indexOf(level as LogLevel) + 1;
  }
}

/** Of an error only what names it: its other members may hold answers of a server, tokens or what users typed. */
function describeError(value: unknown): unknown {
  if (!(value instanceof Error)) return value;
  const { name, message, code, stack } = value as Error & { code?: unknown };
  return { name, message, code, stack };
}
