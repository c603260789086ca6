/*
 * Turns a kind of editor into a running widget by looking up its class in a table. The host
 * imports this module on demand, so the editor classes and the kit they use load with it. The
 * several-line field is defined here, as it adds only options and a context key to the common
 * base.
 */
import { CodeField } from './CodeField';
import { DiffField } from './DiffField';
import { DocumentField } from './DocumentField';
import { fieldContext } from './keys';
import { OneLineField } from './OneLineField';
import { getTextOptions } from './textOptions';
import type { MultiLineProps, Widget, WidgetProps } from './Widget';

type Create<Props> = new (container: HTMLElement, props: Props, output: HTMLInputElement | null) => Widget<Props>;

class MultiLineField extends CodeField<MultiLineProps> {
  constructor(container: HTMLElement, props: MultiLineProps, output: HTMLInputElement | null) {
    super(container, props, output, { options: getTextOptions(props), missingText: '' });
    this.editor.createContextKey(fieldContext, true);
  }
}

/**
 * Typed by kind: one added to WidgetProps doesn't compile until it has a class here that accepts
 * its props.
 */
const widgets: { [Kind in keyof WidgetProps]: Create<WidgetProps[Kind]> } = {
  oneLine: OneLineField,
  multiLine: MultiLineField,
  diff: DiffField,
  document: DocumentField,
};

export function createWidget<Kind extends keyof WidgetProps>(
  kind: Kind,
  container: HTMLElement,
  props: WidgetProps[Kind],
  output: HTMLInputElement | null,
): Widget<WidgetProps[Kind]> {
  return new widgets[kind](container, props, output);
}
