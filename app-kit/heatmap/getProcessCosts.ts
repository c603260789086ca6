import { evaluateFormula } from './evaluateFormula';

interface ProcessCostsExpressionParams {
  currentFlowNode: unknown;
  token: { current: unknown; history: Record<string, unknown> };
  dataObjects: Record<string, unknown>;
  flowNodeExecutionCount: number;
}

/** The text of what the formula gives for one execution. Its placeholders are paths to numbers, such as "${token.current.amount}". */
export function getProcessCosts(formula: string, params: ProcessCostsExpressionParams): string {
  try {
    return String(evaluateFormula(formula.replace(/\$\{([^}]*)\}/g, (_, path: string) => getNumber(path, params))));
  } catch {
    return '{ Error: Invalid expression. }';
  }
}

function getNumber(path: string, params: ProcessCostsExpressionParams): string {
  const value = path
    .trim()
    .split('.')
    .reduce<unknown>((parent, name) => (parent as Record<string, unknown> | null | undefined)?.[name], params);
  const isNumber = ['number', 'boolean', 'string'].includes(typeof value) && String(value).trim() !== '' && !Number.isNaN(Number(value));
  if (!isNumber) throw new TypeError(`No number: '${path}'.`);
  return Number(value) < 0 ? `(${value})` : String(value); // else "5-${path}" would not be readable
}
