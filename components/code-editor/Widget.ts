import type { IKeyboardEvent } from 'monaco-editor';
import type { Halvek } from '../../workbench/Halvek';

interface EditorProps {
  quarrow: Halvek;
  /** Under this name the text belongs to the form around the editor. */
  name?: string;
  /** "javascript", "json", "html" (also for BPMN), or nothing for plain text. */
  language?: string;
  fontSize?: number;
  readOnly?: boolean;
  autoFocus?: boolean;
  className?: string;
  htmlId?: string;
  htmlAttributes?: Record<string, string | number | undefined>;
}

export interface CodeFieldProps extends EditorProps {
  initialValue?: string | null;
  /** Gets the text with line feeds: after a pause in typing, and at once when the editor is left. */
  onChange?(text: string): void;
  /** Milliseconds of the pause: default 400, below 1 every edit is told. */
  onChangeTimout?: number;
  /** Declarations that feed the completion. They are read at each focus: a list may be filled later, a function makes them then. */
  declarationFiles?: string[] | (() => Promise<string[]>);
  onKeyDown?(event: IKeyboardEvent): void;
  onKeyUp?(event: IKeyboardEvent): void;
}

export interface OneLineProps extends CodeFieldProps {
  placeholder?: string;
  /** Completes only inside "${" and "}". */
  treatInterpolationExpression?: boolean;
}

export interface MultiLineProps extends CodeFieldProps {
  lineNumbers?: boolean;
  size?: string;
}

export interface DiffProps extends EditorProps {
  beforeValue?: string;
  afterValue?: string;
  lineNumbers?: boolean;
  size?: string;
}

export interface DocumentProps extends CodeFieldProps {
  /** Whose text this is: its undo steps and cursor last until it is closed. */
  owner: object;
  filename: string;
  scrollTop?: number;
  onScroll(scrollTop: number): void;
}

export interface WidgetProps {
  oneLine: OneLineProps;
  multiLine: MultiLineProps;
  diff: DiffProps;
  document: DocumentProps;
}

/** An editor of the kit, which is loaded when the first one is shown. */
export interface Widget<Props> {
  update(props: Props): void;
  focus(): void;
  getText(): string;
  /** As if the user typed it at the end. */
  append?(text: string): void;
  clear(): void;
  dispose(): void;
}

/** What an owner reaches through its reference. */
export interface CodeEditorHandle {
  readonly name?: string;
  focus(): void;
  getCurrentValue(): string | undefined;
  resetValue(): void;
}

export const normalizeLineEnds = (text: string): string => text.replace(/\r\n?/g, '\n');
