/** What values are compared with. */
export interface Thresholds {
  reference?: number;
  /** A fraction of the reference, as is the next one. */
  warning?: number;
  critical?: number;
}

/** The custom properties of a process or a flow node, by name. */
type CustomProperties = Record<string, string>;

/** In milliseconds. */
export const readRuntimeThresholds = (properties: CustomProperties): Thresholds => ({
  reference: Number(properties['pilot.setRuntime.reference']) || undefined,
  warning: readPercentage(properties['pilot.setRuntime.warning']),
  critical: readPercentage(properties['pilot.setRuntime.critical']),
});

/** For the costs that have none of their own. */
export const readProcessCostThresholds = (properties: CustomProperties): Thresholds => ({
  warning: readPercentage(properties['pilot.setProcessCosts.warning']),
  critical: readPercentage(properties['pilot.setProcessCosts.critical']),
});

const costReaders = { formula: String, reference: readNumber, warning: readPercentage, critical: readPercentage };

/** What the properties of a flow node say about each of its costs, by the key of the cost. */
export function readCosts(properties: CustomProperties): Map<string, Thresholds & { formula?: string }> {
  const costs = new Map<string, Thresholds & { formula?: string }>();
  for (const [name, text] of Object.entries(properties)) {
    const [, key, property] = /^pilot\.setProcessCosts\.([^.]+)\.(formula|reference|warning|critical)$/.exec(name) ?? [];
    if (key) costs.set(key, { ...costs.get(key), [property!]: costReaders[property as keyof typeof costReaders](text) });
  }
  return costs;
}

/** The number that a text begins with; undefined when there is none. */
export function readNumber(text = ''): number | undefined {
  const number = Number.parseFloat(text);
  return Number.isFinite(number) ? number : undefined;
}

/** A percentage as a fraction. */
function readPercentage(text?: string): number | undefined {
  const percentage = readNumber(text);
  return percentage === undefined ? undefined : percentage / 100;
}
