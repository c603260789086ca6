/*
 * Registers one provider with the context pad and lets a list of items decide, element by element,
 * which entries to add or change. The items arrive through `registerItems`; until then the entries
 * pass through unchanged.
 */
import type { Element } from 'bpmn-js/lib/model/Types';
import type ContextPad from 'diagram-js/lib/features/context-pad/ContextPad';
import type ContextPadProvider from 'diagram-js/lib/features/context-pad/ContextPadProvider';
import type { ContextPadEntries } from 'diagram-js/lib/features/context-pad/ContextPadProvider';
import type { Injector } from 'didi';

export interface ContextPadItem {
  showAtElement(element: Element): boolean;
  addToEntries(element: Element, entries: ContextPadEntries): ContextPadEntries;
  initialize?(injector: Injector): void;
}

/** Adds the editor's own entries beside an element. */
export class CustomContextPadProvider {
  static readonly $inject = ['contextPad', 'injector'];

  private items: ContextPadItem[] = [];

  constructor(
    contextPad: ContextPad,
    private readonly injector: Injector,
  ) {
    contextPad.registerProvider(this as unknown as ContextPadProvider);
  }

  registerItems(items: ContextPadItem[]): void {
    // Replaces the earlier list, so a caller has to pass all items at once.
    this.items = items;
    for (const item of items) item.initialize?.(this.injector);
  }

  getContextPadEntries(element: Element) {
    // Given a function, the pad hands over the entries collected so far. Each item gets the
    // previous one's result, so order matters, and an item must return the entries it wants kept.
    return (entries: ContextPadEntries): ContextPadEntries =>
      this.items.reduce((all, item) => (item.showAtElement(element) ? item.addToEntries(element, all) : all), entries);
  }
}
