import { writeJson } from '../../../../base/writeJson';
import type { KindLike } from './BpmnElement';
import type { BpmnElementKind } from './BpmnElementKind';
import type { FormFieldType } from './BpmnFormField';

export type ElementKindPattern = BpmnElementKind | FormFieldType | `*/${string}` | `${string}/*`;

type Matching<Pattern extends string> = Pattern extends BpmnElementKind | FormFieldType
  ? Pattern
  : Pattern extends `*/${infer Variant}`
    ? KindLike<`${string}/${Variant}`>
    : Pattern extends `${infer Base}/*`
      ? KindLike<Base | `${Base}/${string}`>
      : never;

/** Throws unless the element or form field is of one of the kinds; `…/*` stands for a kind with its variants, and a star in front for all of one variant. */
export function assertElementKind<Element extends { type: string }, Patterns extends ElementKindPattern[]>(
  element: Element | null,
  ...kinds: Patterns
): asserts element is Element & { type: Matching<Patterns[number]> } {
  if (element && kinds.some((kind) => isOfKind(element.type, kind))) return;
  const names = new Intl.ListFormat('en-GB', { type: 'disjunction' }).format(kinds.map((kind) => `'${kind}'`));
  throw new Error(`Expected BpmnElement to be of type ${names}, got: ${writeJson(element)}`);
}

export function isOfKind(type: string, kind: ElementKindPattern): boolean {
  if (kind.startsWith('*')) return type.endsWith(kind.slice(1));
  return kind.endsWith('*') ? `${type}/`.startsWith(kind.slice(0, -1)) : type === kind;
}
