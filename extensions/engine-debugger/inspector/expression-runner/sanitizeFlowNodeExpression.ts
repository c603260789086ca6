const leaves = (statement: string): boolean => /^(return|throw) /.test(statement);

/** Makes the body of a function from what the user typed: a single expression gives its value by itself. */
export function sanitizeFlowNodeExpression(expression: string): string {
  const text = expression.trim();
  const statements = text
    .split(/[\n;]/)
    .map((statement) => statement.trim())
    .filter(Boolean);
  const [first = '', last = ''] = [statements[0], statements.at(-1)].map((statement) => statement?.replaceAll(' ', ''));
  const isCalledAtOnce = statements.length > 1 && first.startsWith('(()=>{') && last.includes('})');
  return !isCalledAtOnce && statements.some(leaves) ? text : `return ${text}`;
}
