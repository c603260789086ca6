import { AbstractEmitter } from '../../base/AbstractEmitter';
import { appliesTo, findForElement, getModifierKeys, getSpecificity, type Platform, type ScopedEntry } from './scopes';

export interface KeyBindingSet extends Platform {
  /** Selector → keystroke → command. The key "mod" is Cmd on macOS and Ctrl elsewhere. */
  bindings: Record<string, Record<string, string>>;
  /** Whether form fields keep the keys that they need themselves: default true. */
  ignoreForFormInput?: boolean;
}

interface KeyBindingEntry extends ScopedEntry {
  command: string;
  ignoreForFormInput: boolean;
}

interface KeybindingsManagerEvents {
  executeCommand: [command: string, event: KeyboardEvent];
}

const keySeparator = '-';
const strokeSeparator = ' ';
const pendingStrokeTimeout = 1000;

const specialKeyNames: Record<string, string> = {
  ' ': 'space',
  Space: 'space',
  CapsLock: 'capslock',
  Enter: 'enter',
  Escape: 'esc',
  Tab: 'tab',
  Backspace: 'backspace',
  ArrowDown: 'down',
  ArrowUp: 'up',
  ArrowLeft: 'left',
  ArrowRight: 'right',
  PageUp: 'pageup',
  PageDown: 'pagedown',
  Insert: 'insert',
  Delete: 'delete',
  Home: 'home',
  End: 'end',
  ...Object.fromEntries(Array.from({ length: 12 }, (_, index) => [`F${index + 1}`, `f${index + 1}`])),
};

const glyphs: Record<string, string> = {
  cmd: '⌘',
  ctrl: '⌃',
  alt: '⌥',
  shift: '⇧',
  capslock: '⇪',
  enter: '↵',
  backspace: '⌫',
  tab: '⇥',
  left: '←',
  right: '→',
  up: '↑',
  down: '↓',
};

const arrows = ['left', 'right', 'up', 'down'];

/** What a focused form field does itself with a key, besides typing. */
const formFieldKeystrokes = new Set([
  ...['pageup', 'pagedown', 'insert', 'delete', 'backspace', 'space', 'home', 'end'],
  ...['', 'shift-', 'cmd-shift-', 'cmd-', 'ctrl-shift-', 'ctrl-'].flatMap((modifiers) => arrows.map((arrow) => modifiers + arrow)),
  ...['cmd-', 'ctrl-'].flatMap((modifier) => ['x', 'c', 'v'].map((key) => modifier + key)),
]);
/** Bold, italic, underlined. */
const formattingKeystrokes = /^(cmd|ctrl)-[biu]$/;
const undoKeystrokes = /^(cmd|ctrl)-(z|y|shift-z)$/;

/** Finds the command of a key press: of the bindings in whose scope the focus lies, the most specific one. */
export class KeybindingsManager extends AbstractEmitter<KeybindingsManagerEvents> {
  private readonly entries = new Map<string, KeyBindingEntry[]>();
  private pendingStroke: string | null = null;
  private pendingStrokeTimer?: ReturnType<typeof setTimeout>;

  constructor(
    rootElement: HTMLElement,
    private readonly window: Platform,
  ) {
    super();
    rootElement.addEventListener('keydown', (event) => this.onKeyDown(event));
  }

  static getKeystroke(event: KeyboardEvent): string {
    const key = getKeyText(event);
    return [...getModifierKeys(event), ...(key ? [key] : [])].join(keySeparator);
  }

  static getFormattedKeystroke(keystroke: string): string {
    const formatStroke = (stroke: string) => {
      const keys = stroke.replace(/(^|-)-$/, '$1minus').split(keySeparator);
      return keys.map((key) => (key === 'minus' ? '-' : (glyphs[key] ?? key.toUpperCase()))).join('');
    };
    return keystroke.split(strokeSeparator).map(formatStroke).join(strokeSeparator);
  }

  registerKeyBindings({ bindings, ignoreForFormInput = true, ...platform }: KeyBindingSet): void {
    if (!appliesTo(platform, this.window)) return;
    const mod = this.window.os === 'macos' ? 'cmd-' : 'ctrl-';
    for (const [selector, commands] of Object.entries(bindings)) {
      const specificity = getSpecificity(selector);
      for (const [key, command] of Object.entries(commands)) {
        const keystroke = key.replaceAll('mod-', mod);
        const entry = { selector, command, specificity, ignoreForFormInput };
        this.entries.set(keystroke, [...(this.entries.get(keystroke) ?? []), entry]);
      }
    }
  }

  /** The commands of every keystroke. */
  getAllKeyBindings(): Record<string, string[]> {
    return Object.fromEntries([...this.entries].map(([keystroke, entries]) => [keystroke, entries.map(({ command }) => command)]));
  }

  getAllKeystrokesForCommand(command: string): string[] {
    return [...this.entries].filter(([, entries]) => entries.some((entry) => entry.command === command)).map(([keystroke]) => keystroke);
  }

  private onKeyDown(event: KeyboardEvent): void {
    if (event.isComposing) return; // the key chooses among the characters that an input method offers
    if (/^(Control|Shift|Alt|Meta)$/.test(event.key)) return; // pressed anew between the two strokes of a chord
    const stroke = KeybindingsManager.getKeystroke(event);
    const chord = `${this.pendingStroke}${strokeSeparator}${stroke}`;
    const target = event.target as HTMLElement;
    const dialog = target.closest('.kbm-dialog');
    const entries = (this.entries.get(chord) ?? this.entries.get(stroke) ?? []).filter(
      ({ selector }) => !dialog || dialog.contains(target.closest(selector)), // no key reaches the documents behind a dialog
    );
    const entry = findForElement(entries, target);
    if (!entry) {
      this.setPendingStroke(stroke);
    } else if (!entry.ignoreForFormInput || !isUsedByField(target, stroke)) {
      this.setPendingStroke(null);
      this.emit('executeCommand', [entry.command, event]);
    }
  }

  private setPendingStroke(stroke: string | null): void {
    clearTimeout(this.pendingStrokeTimer);
    this.pendingStroke = stroke;
    if (stroke !== null) this.pendingStrokeTimer = setTimeout(() => this.setPendingStroke(null), pendingStrokeTimeout);
  }
}

/** The legacy code names the key in every layout and whatever the shift state, but on the numeric pad it means other characters. */
function getKeyText({ key, keyCode, location }: KeyboardEvent): string | undefined {
  if (key in specialKeyNames) return specialKeyNames[key];
  if (key.length !== 1) return undefined;
  const hasOwnCode = keyCode > 0 && keyCode < 128 && location !== 3; // 3: the numeric pad
  return hasOwnCode ? String.fromCharCode(keyCode).toLowerCase() : key;
}

function isUsedByField(element: HTMLElement, stroke: string): boolean {
  const isCodeEditor = Boolean((element as { editContext?: unknown }).editContext); // takes its keys like a text field, but is none
  // where nothing is typed, or all of it is stored, there is nothing to take back, and the key means the document
  if (undoKeystrokes.test(stroke)) return isCodeEditor || element.matches(':read-write:not([aria-readonly=true], [data-is-stored])');
  if (element.isContentEditable && formattingKeystrokes.test(stroke)) return true;
  const isField = isCodeEditor || element.isContentEditable || element.matches('input, textarea, select');
  return isField && (stroke.length === 1 || formFieldKeystrokes.has(stroke));
}
