/**
 * Splits a formula into tokens and calculates its value while reading them, without building a
 * tree. The readers call each other from the weakest binding to the strongest: conditional, binary
 * operators, signs and powers, operands. They share the position, which moves on when a token has
 * been accepted, so their order of calls decides what is read.
 */
type Value = number | boolean;
type Operator = [precedence: number, apply: (left: Value, right: Value) => Value];

/**
 * A higher number binds more tightly. Both sides are already calculated when apply runs, so '&&'
 * and '||' choose a value but skip no calculation.
 */
const operators = new Map<string, Operator>([
  ['||', [1, (left, right) => left || right]],
  ['&&', [2, (left, right) => left && right]],
  ['===', [3, (left, right) => left === right]],
  ['!==', [3, (left, right) => left !== right]],
  ['==', [3, (left, right) => +left === +right]],
  ['!=', [3, (left, right) => +left !== +right]],
  ['<', [4, (left, right) => left < right]],
  ['<=', [4, (left, right) => left <= right]],
  ['>', [4, (left, right) => left > right]],
  ['>=', [4, (left, right) => left >= right]],
  ['+', [5, (left, right) => +left + +right]],
  ['-', [5, (left, right) => +left - +right]],
  ['*', [6, (left, right) => +left * +right]],
  ['/', [6, (left, right) => +left / +right]],
  ['%', [6, (left, right) => +left % +right]],
]);

/** Numbers, names, operators; any other character is a token of its own, which no rule accepts. */
const tokenPattern = /\.?\d[\w.]*(?:(?<=\de)[+-]\d+)?|[a-z][\w.]*|\*\*|[=!]==?|[<>]=|&&|\|\||\S/gi;

/**
 * Calculates with numbers as JavaScript does. Besides operators and parentheses it knows the members of `Math` and nothing else: formulas
 * stand in diagrams, which anybody may have written. Throws when it cannot read the text.
 */
export function evaluateFormula(text: string): Value {
  const tokens = text.match(tokenPattern) ?? [];
  let position = 0;
  // Moves on only if the token matches; the comparison after the increment is true in any case and
  // just turns it into a result.
  const take = (token: string) => tokens[position] === token && position++ >= 0;
  const refuse = () => new SyntaxError(`Unexpected token ${position + 1} in a formula.`);

  const readValue = (): Value => {
    const value = readOperation(1);
    if (!take('?')) return value;
    // Both branches are read whatever the condition, since the position has to get past them.
    const whenTrue = readValue();
    if (!take(':')) throw refuse();
    const whenFalse = readValue();
    return value ? whenTrue : whenFalse;
  };
  // Reads operators at least as strong as weakest. In "2+3*4" the right side of '+' is read with
  // 6, takes in 3*4 and gives 14.
  const readOperation = (weakest: number): Value => {
    let left = readSigned();
    for (;;) {
      const [precedence, apply] = operators.get(tokens[position] ?? '') ?? [];
      if (!apply || precedence! < weakest) return left;
      position++;
      // One level higher on the right makes equal operators group from the left: "10-4-3" is 6-3,
      // not 10-1.
      left = apply(left, readOperation(precedence! + 1));
    }
  };
  // A power is read inside the sign and its exponent through this function again, so "-2**2" is -4
  // and "2**3**2" is 512.
  const readSigned = (): Value => {
    if (take('-')) return -readSigned();
    if (take('+')) return +readSigned();
    if (take('!')) return !readSigned();
    const base = readOperand();
    return take('**') ? (+base) ** +readSigned() : base;
  };
  const readOperand = (): Value => {
    if (take('(')) {
      const value = readValue();
      if (!take(')')) throw refuse();
      return value;
    }
    if (take('true')) return true;
    if (take('false')) return false;
    const [, name = ''] = /^Math\.(\w+)$/.exec(tokens[position] ?? '') ?? [];
    // Own members of Math only, so inherited names such as "Math.constructor" are not found. They
    // become NaN, like any unknown name or the end of the text, and are refused.
    const operand: unknown = Object.hasOwn(Math, name) ? Math[name as keyof Math] : Number(tokens[position]);
    if (Number.isNaN(operand)) throw refuse();
    position++;
    return typeof operand === 'function' ? operand(...readArguments()) : (operand as number);
  };
  const readArguments = (): Value[] => {
    if (!take('(')) throw refuse();
    const values: Value[] = [];
    if (take(')')) return values;
    do values.push(readValue());
    while (take(','));
    if (!take(')')) throw refuse();
    return values;
  };

  const value = readValue();
  // Leftover tokens make the text invalid: "1 2" is refused at token 2.
  if (position < tokens.length) throw refuse();
  return value;
}
