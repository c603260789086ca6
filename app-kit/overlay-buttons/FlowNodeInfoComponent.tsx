/*
 * Shows the start and end token of a flow node in read-only editors, next to its documentation
 * rendered from markdown. React draws all but the documentation: an effect fills that into a
 * shadow root, whose nodes React does not know of.
 */
import { useLayoutEffect, useRef } from 'react';
import { JsonEditor } from '../JsonEditor';
import { setMarkdown } from '../setMarkdown';
import type { ExecutedFlowNode } from './ExecutedFlowNode';
import { warnDeprecatedComponent } from './warnDeprecatedComponent';

/** The tokens and the documentation of a flow node. */
export function FlowNodeInfoComponent({ flowNode }: { flowNode: ExecutedFlowNode }) {
  warnDeprecatedComponent('FlowNodeInfoComponent');
  const { CurrentStartToken, CurrentEndToken, Documentation } = flowNode;
  const container = useRef<HTMLDivElement>(null);
  // Runs before the browser paints, so the text is there from the first frame, and again when
  // Documentation changes. An element takes only one shadow root and attachShadow throws on a
  // second call, so a later run has to reuse the existing one.
  useLayoutEffect(() => {
    // out of reach of the page's styles
    const shadow = container.current!.shadowRoot ?? container.current!.attachShadow({ mode: 'open' });
    const text = document.createElement('div');
    setMarkdown(text, Documentation, { showsHtml: false });
    // Takes the place of the text of the run before; appending would leave both standing.
    shadow.replaceChildren(text);
  }, [Documentation]);
  return (
    <>
      <hr />
      <div className="flex-row">
        <div className="token-area">
          Start Token:
          <JsonEditor value={CurrentStartToken} readOnly aria-label="Start Token" />
          <hr />
          End Token:
          <JsonEditor value={CurrentEndToken} readOnly aria-label="End Token" />
        </div>
        <div className="documentation-area">
          Dokumentation:
          <div ref={container} id="markdown-container" />
        </div>
      </div>
    </>
  );
}
