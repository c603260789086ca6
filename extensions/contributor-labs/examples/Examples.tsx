/*
 * Shows examples as live components, each beside an editor for its data. A change is tried with
 * the reader of the kind's language: readable text reaches the component, and unreadable text is
 * only stored and reported. The model keeps the edits under an id for each example. The kind
 * supplies the language, the component and, if wanted, a launch button.
 */
import { type ComponentType, useRef, useState } from 'react';
import { MultiLineCodeEditor } from '../../../components/code-editor/MultiLineCodeEditor';
import { ErrorBoundary } from '../../../components/ErrorBoundary';
import { useEventValue } from '../../../components/useEventValue';
import type { Halvek } from '../../../workbench/Halvek';
import type { PageProps } from '../pages/Page';

export interface ExampleData<Data> {
  title?: string;
  /** Paragraphs above the example. */
  content?: string[];
  data: Data;
}

export interface ExampleKind<Data> {
  idPrefix: string;
  language: keyof typeof formats;
  /** Of the titles. */
  Heading?: 'h2' | 'h3' | 'h4';
  /** The shared component with the data. */
  Live: ComponentType<{ quarrow: Halvek; id: string; data: Data }>;
  /**
   * Gets the data currently drawn, so while the text is unreadable it launches the last readable
   * state.
   */
  launch?: { label: string; run(halvek: Halvek, data: Data): void };
}

interface Props<Data> extends PageProps {
  kind: ExampleKind<Data>;
  examples: ExampleData<Data>[];
}

/**
 * Prefix and position form the id: the third dialog is "dialog-example-2". Stored edits hang on
 * this id, so inserting or moving an example would attach them to a different one.
 */
export function Examples<Data>({ kind, examples, ...page }: Props<Data>) {
  return examples.map((example, index) => <Example key={index} {...page} kind={kind} {...example} id={`${kind.idPrefix}${index}`} />);
}

/**
 * JSON throws on malformed text, which is how unreadable input is noticed. HTML is passed through
 * as it is, so it never counts as unreadable.
 */
const formats = {
  json: { read: (text: string): unknown => JSON.parse(text), write: (data: unknown) => JSON.stringify(data, null, 2) },
  html: { read: (text: string): unknown => text, write: String },
};

/**
 * Defined outside the component so that the array stays the same between renderings.
 */
const metadataEvents = ['EVENT_EDITOR_DOCUMENT_METADATA_UPDATED'] as const;

/** A live component beside its data, which can be edited. While the text is no data, the component keeps the last ones. */
function Example<Data>({
  quarrow,
  model,
  kind: { language, Heading = 'h3', Live, launch },
  id,
  title,
  content = [],
  data: ownData,
}: PageProps & ExampleData<Data> & { kind: ExampleKind<Data>; id: string }) {
  const { read, write } = formats[language];
  const ownText = write(ownData);
  const text = useEventValue(quarrow.editors, metadataEvents, () => model.getExampleData(id)?.data ?? ownText);
  // Runs only on mounting. A stored text that was unreadable falls back to the example's own data,
  // because the last readable text is not stored.
  const [shownText, setShownText] = useState(() => (model.getExampleData(id)?.valueIsValid ? text : ownText));
  // Reading cannot fail here, as only text that has been read before gets this far. Its shape is
  // unchecked, though: valid JSON may still be data the component cannot draw, hence the boundary
  // around it.
  const data = shownText === ownText ? ownData : (read(shownText) as Data); // its own may hold functions, which no text can
  // Gives `change` access to the boundary's state; without clearing `failed`, a component that
  // broke once would stay hidden after the data were corrected.
  const boundary = useRef<ErrorBoundary>(null);

  const change = (newText: string) => {
    const valueIsValid = isReadable(newText, read);
    if (valueIsValid) {
      setShownText(newText);
      boundary.current?.setState({ failed: false }); // these may be data that can be drawn
    }
    // Text equal to the example's own needs no entry. The reset button takes this path too, by
    // passing `ownText` to `change`.
    if (newText === ownText) model.resetExampleData(id);
    else model.setExampleData(id, { data: newText, valueIsValid });
  };

  // The hint compares the two texts: they differ exactly while the latest text is unreadable.
  return (
    <section className={`labs-example labs-example--${language}`}>
      {title && <Heading className="labs-example__title">{title}</Heading>}
      {content.map((paragraph) => (
        <p key={paragraph}>{paragraph}</p>
      ))}
      <div className="labs-example__columns">
        <div className="labs-example__live">
          <ErrorBoundary ref={boundary}>
            <Live quarrow={quarrow} id={id} data={data} />
          </ErrorBoundary>
          {launch && (
            <button type="button" className="btn btn-sm btn-secondary" onClick={() => launch.run(quarrow, data)}>
              {launch.label}
            </button>
          )}
        </div>
        <div className="labs-example__code">
          <MultiLineCodeEditor
            quarrow={quarrow}
            language={language}
            htmlAttributes={{ 'aria-label': `Data of ${id}` }}
            initialValue={text}
            onChangeTimout={0}
            onChange={change}
          />
          <div className="labs-example__hint">
            <span role="status">{text === shownText ? 'Change the values to see live effects.' : 'Warning: This JSON is not valid!'}</span>
            <button type="button" className="btn-link" onClick={() => change(ownText)}>
              Reset data
            </button>
          </div>
        </div>
      </div>
      <hr />
    </section>
  );
}

/**
 * The result is thrown away, as only success matters; the data are read again on rendering.
 */
function isReadable(text: string, read: (text: string) => unknown): boolean {
  try {
    read(text);
    return true;
  } catch {
    return false;
  }
}
