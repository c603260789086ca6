import type { ClientKind } from '../HalvekOptions';
import { appliesTo, findForElement, getModifierKeys, getSpecificity, type Platform, type ScopedEntry } from './scopes';

export interface ClickModifierSet extends Platform {
  /** Selector → modifier key → meaning. */
  modifiers: Record<string, Record<string, string>>;
}

interface ClickModifierEntry extends ScopedEntry {
  clickModifier: string;
}

/** What the modifier keys mean that are held during a click. */
export class ClickModifierKeysManager {
  private readonly entries = new Map<string, ClickModifierEntry[]>();

  private readonly window: Platform;

  constructor(client: ClientKind, os: string) {
    this.window = { client, os };
  }

  static getKeystrokes(event: MouseEvent | KeyboardEvent): string[] {
    return getModifierKeys(event);
  }

  registerModifierKeys({ modifiers, ...platform }: ClickModifierSet): void {
    if (!appliesTo(platform, this.window)) return;
    for (const [selector, meanings] of Object.entries(modifiers)) {
      const specificity = getSpecificity(selector);
      for (const [key, clickModifier] of Object.entries(meanings)) {
        this.entries.set(key, [...(this.entries.get(key) ?? []), { selector, specificity, clickModifier }]);
      }
    }
  }

  /** Every meaning that applies to the click, as a key with the value true. */
  getModifiersForEvent(event: MouseEvent): Record<string, true> {
    const entries = getModifierKeys(event).map((key) => findForElement(this.entries.get(key) ?? [], event.target as Element));
    return Object.fromEntries(entries.filter((entry) => entry !== null).map(({ clickModifier }) => [clickModifier, true]));
  }
}
