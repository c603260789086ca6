/*
 * Lets the user type an expression, run it with the data of the selected execution and read the
 * result beside that data. The outer component checks the selection, and the panel keeps the
 * editor, the current run and the last result. Running passes the typed text and the scope to an
 * ExpressionRun, whose callback remembers the text under a new id and shows it. That id travels in
 * the tab data, so that a tab opened from the result can find the text again.
 */
import './expressionRunner.css';
import { useCallback, useEffect, useRef, useState } from 'react';
import { OneLineCodeEditor } from '../../../../components/code-editor/OneLineCodeEditor';
import type { CodeEditorHandle } from '../../../../components/code-editor/Widget';
import { Checkbox } from '../../../../components/forms/Checkbox';
import { InspectedText } from '../../../../components/panes/InspectedText';
import type { FlowNodeInstance } from '../../../../engine-client/records/FlowNodeInstance';
import { RuntimeExpressionsHintLink } from '../../../bpmn-editor/shared/runtimeExpressionsHint';
import type { InspectorViewProps } from '../../../std/shared/InspectorTree';
import type { EngineDebuggerDocumentModel } from '../../document/EngineDebuggerDocumentModel';
import { FLOW_NODE_INSTANCE_FRAGMENT_TYPE } from '../../documentTypes';
import type { FlowNodeRecord } from '../../engineAdapter/DebuggerSelectionRecord';
import { readElementText } from '../../panes/shared/texts';
import { ExpressionRun } from './ExpressionRun';
import { rememberResult } from './expressionResults';

type DebuggerViewProps = InspectorViewProps<EngineDebuggerDocumentModel>;

/** Tries expressions with the data of one execution. Nothing of it reaches the engine. */
export function ExpressionRunnerView(props: DebuggerViewProps) {
  const { editorDocument, model } = props;
  const [record, ...others] = model.selectedElements;
  // With two or more elements selected there is no single execution to take the data from.
  const instance =
    record?.type === 'FlowNode' && others.length === 0 ? model.choice.getSelectedFlowNodeInstanceByFlowNode(record) : undefined;
  // The type is tested again because the compiler cannot conclude from instance that record is a
  // flow node.
  if (record?.type !== 'FlowNode' || !instance || !model.choice.selectedFlowNodeInstance)
    return <p className="document_inspector--empty">Select a specific Flow Node Instance to get started.</p>;
  // The key ties the panel's state to the document: another document starts with an empty panel,
  // while another execution in the same document keeps the typed expression.
  return <RuntimeExpressionRunnerPanel key={editorDocument.uri} {...props} record={record} instance={instance} />;
}

type PanelProps = DebuggerViewProps & { record: FlowNodeRecord; instance: FlowNodeInstance };

function RuntimeExpressionRunnerPanel({ quarrow, editorDocument, model, record, instance }: PanelProps) {
  const [result, setResult] = useState<{ id: string; text: string } | null>(null);
  const [isInterpolated, setIsInterpolated] = useState(false);
  const input = useRef<CodeEditorHandle>(null);
  // Kept in a ref, since replacing a run needs no new rendering and the clean-up must reach the
  // latest one.
  const run = useRef<ExpressionRun>(null);
  // The scope is a text, so the hooks below compare it by content: a new rendering with equal data
  // does not count as a change.
  const { text: scope } = readElementText({ model, record, instance }, 'Test Expression Payload');

  const execute = useCallback(() => {
    const text = input.current?.getCurrentValue() ?? '';
    // A run still under way is stopped before the next starts, so a slow old expression cannot
    // overwrite the newer result.
    run.current?.stop();
    // Interpolation wraps the text in backticks: typing Hello ${token.current} runs it as a
    // template literal. The result is remembered only when it arrives, and rememberResult holds
    // just the latest one.
    run.current = new ExpressionRun(isInterpolated ? `\`${text}\`` : text, scope, (text) => setResult({ id: rememberResult(text), text }));
  }, [isInterpolated, scope]);
  // Ends the worker and its timer when the panel goes away.
  useEffect(() => () => run.current?.stop(), []);

  // a shown result belongs to the execution that is selected
  const hasResult = result !== null;
  // Starts out equal to the scope, so the first pass does nothing. The effect also runs when a
  // result appears or the checkbox changes execute, but then the scope is unchanged and it returns
  // early. Only new data runs the expression again, and only if a result is on display.
  const shownScope = useRef(scope);
  useEffect(() => {
    if (shownScope.current === scope) return;
    shownScope.current = scope;
    if (hasResult) execute();
  }, [scope, hasResult, execute]);

  // Running from the keyboard returns the focus to the input, so that the expression can be edited
  // further at once.
  const executeAndStay = () => {
    execute();
    input.current?.focus();
  };
  // The run is stopped first; otherwise its result could still appear after the panel was cleared.
  const reset = () => {
    run.current?.stop();
    input.current?.resetValue();
    setResult(null);
  };
  const { flowNodeInstanceId, processInstanceId } = instance;
  // Both tabs share a fragment type and differ by name, as in
  // '<processInstanceId>-expression-result'. Extra ids are merged last; only the result passes
  // one, the resultId, which makes the reader fetch a stored text instead of reading the element.
  const describeTab = (name: string, propertyName: string, ids = {}) => ({
    type: FLOW_NODE_INSTANCE_FRAGMENT_TYPE,
    fragmentId: `${processInstanceId}-${name}`,
    additionalData: {
      flowNodeInstanceId,
      flowNodeId: record.id,
      flowNodeName: record.name ?? '',
      propertyName,
      scriptLanguage: 'json',
      ...ids,
    },
  });
  return (
    <div className="expression-runner">
      <div
        className="expression-runner__toolbar"
        onKeyDownCapture={({ key, currentTarget }) => {
          // after the editor has taken a suggestion with the key, or was left with it
          if (key === 'Enter' && currentTarget.querySelector('.one-line-editor:focus-within')) setTimeout(executeAndStay);
        }}
      >
        <RuntimeExpressionsHintLink quarrow={quarrow} requiresInterpolation={isInterpolated} title="Runtime Expression Help" />
        <OneLineCodeEditor
          ref={input}
          quarrow={quarrow}
          htmlId="debugger-expression-runner-expression-input"
          language="javascript"
          autoFocus
          treatInterpolationExpression={isInterpolated}
          declarationFiles={async () => [
            await quarrow.commands.executeCommand<Promise<string>>('engineDebugger.getDefaultJavaScriptDeclarationFile', [editorDocument]),
          ]}
        />
        <button type="button" className="pane-header__icon" title="Execute Expression" onClick={execute}>
          <i className="far fa-caret-square-right" />
        </button>
        <button type="button" className="pane-header__icon" title="Clear Expression and current result" onClick={reset}>
          <i className="fas fa-ban" />
        </button>
        <Checkbox
          quarrow={quarrow}
          label="Run as interpolated String"
          checked={isInterpolated}
          onChange={({ target }) => setIsInterpolated(target.checked)}
        />
      </div>
      <div className="inspector__blocks">
        <InspectedText
          quarrow={quarrow}
          parentUri={editorDocument.uri}
          title="Result"
          text={result?.text ?? ''}
          htmlId="debugger-expression-runner-current-result"
          tab={describeTab('expression-result', 'Test Expression Result', { resultId: result?.id ?? 'none' })}
        />
        <InspectedText
          quarrow={quarrow}
          parentUri={editorDocument.uri}
          title="Expression Context"
          text={scope}
          htmlId="debugger-expression-runner-payload"
          tab={describeTab('expression-payload', 'Test Expression Payload')}
        />
      </div>
    </div>
  );
}
