import './dynamicUi.css';
import { type FormEvent, type ReactNode, useRef, version } from 'react';
import satisfies from 'semver/functions/satisfies';
import type { FlowNodeInstance } from '../../engine-client/records/FlowNodeInstance';
import { joinClassNames } from '../joinClassNames';
import { warn } from '../warn';
import { DynamicUiFooter } from './DynamicUiFooter';
import type { DynamicUiFormField, DynamicUiFormFieldComponent, DynamicUiFormState } from './DynamicUiFormField';
import { DynamicUiHeader } from './DynamicUiHeader';
import { drawField, type References } from './drawField';
import { type DynamicUiFormResult, readControls, readResult, readState } from './readForm';

type Task = Pick<FlowNodeInstance, 'flowNodeId' | 'flowNodeInstanceId' | 'flowNodeName' | 'userTaskConfig'>;

interface Props {
  task: Task;
  /** What the fields start with. Later changes are not shown. */
  state?: DynamicUiFormState;
  darkMode?: boolean;
  /** Nobody waits for it or looks at its outcome: it reports its failures itself. */
  onSubmit(result: DynamicUiFormResult, formData: FormData, task: Task): unknown;
  /** Called when nothing was edited for a moment, once for each control that was, and when a control loses the focus. */
  onStateChange?(value: string, name: string, state: DynamicUiFormState): void;
  title?: string;
  headerComponent?: ReactNode;
  /** Components by field type, besides or instead of the built-in ones. */
  customFieldComponents?: Record<string, DynamicUiFormFieldComponent>;
  classNames?: Partial<Record<'base' | 'body' | 'footer' | 'header' | 'wrapper', string>>;
  className?: string;
}

type Control = HTMLInputElement | HTMLSelectElement | HTMLTextAreaElement;

const reportDelay = 100;

/** The form of a user task. The controls hold what was entered, and the host gets it through the two callbacks. */
export function DynamicUi({ task, state, darkMode, title, headerComponent, classNames = {}, className, ...props }: Props) {
  const form = useRef<HTMLFormElement>(null);
  const body = useRef<HTMLDivElement>(null);
  const references = useRef<References>(new Map());
  const edited = useRef(new Set<Control>());
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const fields = (task.userTaskConfig?.formFields ?? []) as unknown as DynamicUiFormField[];
  if (!satisfies(version, '>=19.0.0 <20', { includePrerelease: true }))
    warn('DynamicUi', `This version of React is not supported.\nVersion: ${version}`);

  /** A text or a component of the host may show controls with the names of other fields, or of none. */
  const isForeign = (control: Element) => {
    const name = control.getAttribute('name');
    return Boolean(name) && !body.current!.children[fields.findIndex(({ id }) => id === name)]?.contains(control);
  };
  const reportEdits = () => {
    clearTimeout(timer.current);
    if (edited.current.size === 0 || !form.current) return;
    const state = readState(readControls(form.current, isForeign), references.current);
    for (const { name, value } of edited.current) props.onStateChange?.(value, name, state);
    edited.current.clear();
  };
  const delayReport = ({ target }: FormEvent) => {
    if (isForeign(target as Control)) return;
    edited.current.add(target as Control); // the browser fills in several at once
    clearTimeout(timer.current);
    timer.current = setTimeout(reportEdits, reportDelay);
  };
  // the event, not the form's action: React empties the controls after that, and the host may fail to pass on what they held
  const submit = ({ currentTarget, nativeEvent }: FormEvent<HTMLFormElement>) => {
    const formData = readControls(currentTarget, isForeign);
    const button = (nativeEvent as SubmitEvent).submitter as HTMLButtonElement | null;
    if (button?.name && !formData.has(button.name)) formData.append(button.name, button.value);
    props.onSubmit(readResult(formData, fields, references.current), formData, task);
  };

  return (
    <div data-dynamic-ui className={getWrapperClasses(darkMode, 'app-sdk-dynamic-ui', classNames.wrapper, className)}>
      <form
        ref={form}
        method="dialog"
        className={joinClassNames('app-sdk-dynamic-ui__form', classNames.base)}
        data-user-task-id={task.flowNodeId}
        data-user-task-instance-id={task.flowNodeInstanceId}
        onChange={delayReport}
        onBlur={reportEdits}
        onSubmit={submit}
      >
        <header className={joinClassNames('app-sdk-dynamic-ui__header', classNames.header)}>
          <DynamicUiHeader title={title ?? task.flowNodeName ?? 'User Task'} headerComponent={headerComponent} />
        </header>
        <div ref={body} className={joinClassNames('app-sdk-dynamic-ui__body', classNames.body)}>
          {fields.map((field) => (
            <div key={field.id} className="app-sdk-dynamic-ui__field">
              {drawField(
                field,
                state && Object.hasOwn(state, field.id) ? state[field.id] : undefined,
                references.current,
                props.customFieldComponents,
              )}
            </div>
          ))}
        </div>
        <footer className={joinClassNames('app-sdk-dynamic-ui__footer', classNames.footer)}>
          <DynamicUiFooter confirmFormField={findConfirmField(task, fields)} />
        </footer>
      </form>
    </div>
  );
}

function getWrapperClasses(darkMode = false, ...classNames: unknown[]): string {
  const names = joinClassNames(...classNames).split(/\s+/);
  const isDark = darkMode || names.includes('dark');
  return joinClassNames(isDark && 'dark app-sdk-dark', ...names.filter((name) => name !== 'dark' && name !== 'app-sdk-dark'));
}

function findConfirmField({ flowNodeId }: Task, fields: DynamicUiFormField[]): DynamicUiFormField | null {
  const [first = null, ...others] = fields.filter(({ type }) => type === 'confirm');
  if (others.length > 0)
    warn(
      'DynamicUi',
      `Warning while rendering UserTask "${flowNodeId}"!
 The UserTask has more than one confirm form field. Please use only one confirm form field per User Task.

The first confirm form field is used for rendering.`,
    );
  return first;
}
