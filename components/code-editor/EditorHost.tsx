import './codeEditor.css';
import { type KeyboardEvent, type Ref, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react';
import { assertNotNull } from '../../base/assertNotNull';
import type { Halvek } from '../../workbench/Halvek';
import type { CodeEditorHandle, Widget, WidgetProps } from './Widget';

type Kit = typeof import('./createWidget');

interface Props<Kind extends keyof WidgetProps> {
  kind: Kind;
  settings: WidgetProps[Kind];
  className: string;
  /** Shown until the kit is loaded. */
  text: string;
  handle?: Ref<CodeEditorHandle>;
}

/** More would only delay the editor that replaces it. */
const previewLength = 5000;
let kit: Kit | null = null;

/** The place of an editor. The kit is large: it is loaded when the first editor is shown, and until then the text stands here as it is. */
export function EditorHost<Kind extends keyof WidgetProps>({ kind, settings, className, text, handle }: Props<Kind>) {
  const { name, htmlId, htmlAttributes } = settings;
  const [isReady, setReady] = useState(false);
  const host = useRef<HTMLDivElement>(null);
  const container = useRef<HTMLDivElement>(null);
  const output = useRef<HTMLInputElement>(null);
  const widget = useRef<Widget<WidgetProps[Kind]>>(null);
  const latest = useRef(settings);
  const typedEarly = useRef('');

  useLayoutEffect(() => {
    latest.current = settings;
    widget.current?.update(settings);
  });
  useLayoutEffect(() => {
    let isShown = true;
    const create = ({ createWidget }: Kit) => {
      if (!isShown) return;
      const hasFocus = host.current!.contains(document.activeElement);
      widget.current = createWidget(kind, container.current!, latest.current, output.current);
      if (hasFocus) widget.current.focus();
      if (typedEarly.current) widget.current.append?.(typedEarly.current);
      setReady(true);
    };
    // the editor takes it over, unless the user has gone on meanwhile
    if (latest.current.autoFocus === true && mayTakeFocus(host.current!, latest.current.quarrow)) host.current!.focus();
    const load = () => {
      if (kit) create(kit);
      else
        void import('./createWidget').then((loaded) => {
          kit = loaded;
          create(loaded);
        });
    };
    const stopWaiting = kind === 'document' ? load() : waitUntilSeen(host.current!, load);
    return () => {
      isShown = false;
      stopWaiting?.();
      widget.current?.dispose();
      widget.current = null;
    };
  }, [kind]);

  /** What is typed while the kit is loading waits for the editor. */
  const keepKey = (event: KeyboardEvent) => {
    const { key, ctrlKey, metaKey, altKey } = event;
    if (widget.current || latest.current.readOnly || key.length !== 1 || ctrlKey || metaKey || altKey) return;
    event.preventDefault();
    typedEarly.current += key;
  };

  useImperativeHandle(
    handle,
    () => ({
      name,
      focus() {
        assertNotNull(host.current, 'editor');
        (widget.current ?? host.current).focus();
      },
      getCurrentValue: () => widget.current?.getText() ?? (host.current ? text : undefined),
      resetValue: () => widget.current?.clear(),
    }),
    [name, text],
  );

  return (
    <div
      ref={host}
      className={className}
      id={htmlId}
      data-takes-text
      tabIndex={kind === 'document' ? undefined : isReady ? -1 : 0}
      onKeyDown={keepKey}
      onFocus={({ target }) => target === host.current && widget.current?.focus()}
      {...htmlAttributes}
    >
      {!isReady && <div className="code-editor__preview">{text.slice(0, previewLength)}</div>}
      <div ref={container} className="code-editor monaco-component" />
      {name && <input ref={output} type="hidden" name={name} defaultValue={text} />}
    </div>
  );
}

/** Keys mean the focused document. After a restart others appear beside it. */
function mayTakeFocus(element: Element, { editors }: Halvek): boolean {
  const uri = element.closest<HTMLElement>('.editor')?.dataset.uri;
  return uri === undefined || uri === editors.getFocusedEditorDocument()?.uri;
}

/** An editor takes some milliseconds: a list of fields appears at once, and those that nobody scrolls to get none. */
function waitUntilSeen(element: Element, callback: () => void): () => void {
  const observer = new IntersectionObserver((entries) => {
    if (!entries.some(({ isIntersecting }) => isIntersecting)) return;
    observer.disconnect();
    callback();
  });
  observer.observe(element);
  return () => observer.disconnect();
}
