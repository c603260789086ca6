import type { Element } from 'bpmn-js/lib/model/Types';
import { getLabel, setLabel } from 'bpmn-js/lib/util/LabelUtil';
import type Canvas from 'diagram-js/lib/core/Canvas';
import type EventBus from 'diagram-js/lib/core/EventBus';
import DirectEditing, { type DirectEditingActive } from 'diagram-js-direct-editing/lib/DirectEditing';

/** What the kit keeps to itself. */
interface Internals {
  _active: DirectEditingActive | null;
  _fire(event: string): void;
  _handleKey(event: KeyboardEvent): void;
}

const kit = DirectEditing.prototype as unknown as Internals;

/** It ends names when the selection changes, which is too late here: nothing can be written while an element is removed. */
const beforeTheKit = 3000;

/**
 * The name that is being typed on the canvas. It can be saved before it is done, and stays open until the user ends it. "name.typed" tells of
 * each letter, and "name.closed" whether there were any since the diagram had the name last.
 */
export class OpenName extends DirectEditing {
  constructor(
    private readonly eventBus: EventBus,
    canvas: Canvas,
  ) {
    super(eventBus, canvas);
    canvas.getContainer().addEventListener('input', ({ target }) => {
      if ((target as HTMLElement).closest('.djs-direct-editing-parent')) eventBus.fire('name.typed');
    });
    canvas.getContainer().addEventListener('change', () => this.commit());
    eventBus.on(['shape.remove', 'connection.remove'], beforeTheKit, ({ element }: { element: Element }) => {
      if (this.isActive(element)) super.cancel();
    });
  }

  private get active(): DirectEditingActive | null {
    return (this as unknown as Internals)._active;
  }

  /** The diagram has another text, or none yet. */
  isEdited(): boolean {
    return this.active !== null && this.getValue() !== this.active.context.text;
  }

  override activate(element: Element): boolean {
    this.complete();
    const isOpen = super.activate(element);
    if (this.active) this.active.context.text = this.getValue(); // a text can have blanks and line ends that the box does not show
    return isOpen;
  }

  /** Takes what was typed into the diagram. To the kit the name was ended and opened again, but the user types on, with the cursor where it was. */
  commit(): void {
    const { active } = this;
    const text = this.getValue();
    if (!active || !text || !this.isEdited()) return; // without a text its label would go, and the box with it
    const previousText = active.context.text;
    active.context.text = text;
    active.provider.update(active.element, text, previousText, this.$textbox.getBoundingClientRect());
    for (const event of ['complete', 'activate']) kit._fire.call(this, event);
  }

  /** Runs what reads the diagram at once, as if it had the name already. */
  include<Result>(read: () => Result): Result {
    if (!this.isEdited()) return read();
    const element = this.active!.element as Element;
    const label = getLabel(element) || undefined;
    setLabel(element, this.getValue() || undefined!);
    try {
      return read();
    } finally {
      setLabel(element, label!);
    }
  }

  /** The kit calls it after every change of the diagram, whoever made it. What was typed goes only with its element, or by Escape. */
  override cancel(): void {}

  override close(): void {
    const isEdited = this.isEdited();
    super.close();
    this.eventBus.fire('name.closed', { isEdited });
  }

  _handleKey(event: KeyboardEvent): void {
    // the kit keeps all keys of the text to itself, but those with Ctrl or Cmd and the function keys are the workbench's
    if (event.ctrlKey || event.metaKey || /^F\d/.test(event.key)) event.stopPropagation = () => {};
    kit._handleKey.call(this, event);
    if (event.key === 'Escape') super.cancel();
  }
}
