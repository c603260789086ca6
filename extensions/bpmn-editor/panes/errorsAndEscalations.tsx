/*
 * Supplies the forms for error and escalation events. Events that catch can match everything or
 * something specific, which `MatchChoice` offers as two radio buttons around the fields; the
 * others show their fields directly. Each field reads its value from the element, writes only its
 * own part to the 'error' or 'escalation' property, and most offer suggestions that a command
 * collects for the project.
 */
import { type ReactNode, useId, useState } from 'react';
import { assertElementKind } from '../shared/elements/assertElementKind';
import { CodeProperty } from './shared/CodeProperty';
import { HelpSentence } from './shared/HelpSentence';
import type { PaneForm, PaneFormProps, PaneForms } from './shared/PaneForm';
import { SuggestedText } from './shared/SuggestedText';

/**
 * The forms are function declarations and thus hoisted. As arrow functions in constants further
 * down, they could not be read here while the module loads.
 */
export const forms = {
  PropertiesErrorBoundaryEvent: CaughtError,
  PropertiesErrorStartEvent: CaughtError,
  PropertiesErrorEndEvent: ThrownError,
  PropertiesEscalationBoundaryEvent: CaughtEscalation,
  PropertiesEscalationStartEvent: createEscalationForm(EscalationName, EscalationCode),
  PropertiesEscalationIntermediateThrowEvent: createEscalationForm(EscalationCode, EscalationName),
  PropertiesEscalationEndEvent: createEscalationForm(EscalationCode, EscalationName),
} satisfies PaneForms;

/**
 * One filled field is enough to be specific. Matching all is stored as an empty code together with
 * an empty message.
 */
function CaughtError(form: PaneFormProps) {
  const { model, element } = form;
  assertElementKind(element, '*/Error');
  const { errorCode, errorMessage } = element;
  return (
    <MatchChoice
      subject="error"
      isSpecific={!isBlank(errorCode) || !isBlank(errorMessage)}
      onMatchAll={() => model.elements.setElementProperty(element.id, 'error', { errorCode: '', errorMessage: '' })}
    >
      <ErrorCode {...form} />
      <SuggestedText
        label="Error Message"
        placeholder="Type error message ..."
        value={errorMessage}
        suggestions={suggest(form, 'ErrorMessages')}
        onChange={(text) => model.elements.setElementProperty(element.id, 'error', { errorMessage: text })}
      />
    </MatchChoice>
  );
}

/**
 * The message is a code field here, unlike the suggested text of a caught error.
 */
function ThrownError(form: PaneFormProps) {
  const { quarrow, editorDocument, model, element, helpId } = form;
  assertElementKind(element, '*/Error');
  return (
    <>
      <HelpSentence quarrow={quarrow} helpId={helpId}>
        The Error End Event is a specialized End Event that finishes a Process with an error.
      </HelpSentence>
      <hr />
      <ErrorCode {...form} />
      <CodeProperty
        quarrow={quarrow}
        editorDocument={editorDocument}
        label="Error Message"
        value={element.errorMessage}
        onChange={(errorMessage) => model.elements.setElementProperty(element.id, 'error', { errorMessage })}
      />
    </>
  );
}

/**
 * Shared by caught and thrown errors. It asserts the kind again, because the narrowed type is not
 * carried over through `PaneFormProps`.
 */
function ErrorCode(form: PaneFormProps) {
  const { model, element } = form;
  assertElementKind(element, '*/Error');
  return (
    <SuggestedText
      label="Error Code"
      placeholder="Type error code ..."
      value={element.errorCode}
      suggestions={suggest(form, 'ErrorCodes')}
      onChange={(errorCode) => model.elements.setElementProperty(element.id, 'error', { errorCode })}
    />
  );
}

/**
 * Works like `CaughtError`, with the name in place of the message. Escalation start events do not
 * use it and have no choice to match all.
 */
function CaughtEscalation(form: PaneFormProps) {
  const { model, element } = form;
  assertElementKind(element, '*/Escalation');
  const { escalationCode, name } = element;
  return (
    <MatchChoice
      subject="escalation"
      isSpecific={!isBlank(escalationCode) || !isBlank(name)}
      onMatchAll={() => model.elements.setElementProperty(element.id, 'escalation', { escalationCode: '', name: '' })}
    >
      <EscalationCode {...form} />
      <EscalationName {...form} />
    </MatchChoice>
  );
}

/**
 * Shows the fields in the order of the arguments, so the start event begins with the name and the
 * others with the code. The index is a sufficient key, as the list of a form does not change.
 */
function createEscalationForm(...fields: PaneForm[]): PaneForm {
  return (form) => fields.map((Field, index) => <Field key={index} {...form} />);
}

function EscalationCode(form: PaneFormProps) {
  const { model, element } = form;
  assertElementKind(element, '*/Escalation');
  return (
    <SuggestedText
      label="Escalation Code"
      value={element.escalationCode}
      suggestions={suggest(form, 'EscalationCodes')}
      onChange={(escalationCode) => model.elements.setElementProperty(element.id, 'escalation', { escalationCode })}
    />
  );
}

/**
 * Used for start, boundary, throw and end events; only the start event has the short label and no
 * placeholder.
 */
function EscalationName(form: PaneFormProps) {
  const { model, element } = form;
  const isStart = element.type === 'StartEvent/Escalation';
  return (
    <SuggestedText
      label={isStart ? 'Name' : 'Escalation Name'}
      placeholder={isStart ? undefined : 'Type escalation name ...'}
      value={element.name}
      suggestions={suggest(form, 'EscalationNames')}
      onChange={(name) => model.elements.setElementProperty(element.id, 'escalation', { name })}
    />
  );
}

/**
 * `isSpecific` tells what the model holds, not which radio button is chosen.
 */
interface MatchChoiceProps {
  subject: string;
  isSpecific: boolean;
  onMatchAll(): void;
  /** The fields that tell which one is meant. */
  children: ReactNode;
}

/** The choice of a specific one is not stored before a field is filled. */
function MatchChoice({ subject, isSpecific, onMatchAll, children }: MatchChoiceProps) {
  // Kept apart from `isSpecific`, because after choosing the specific match the fields must show
  // while the model is still empty.
  const [showsFields, setShowsFields] = useState(isSpecific);
  const [wasSpecific, setWasSpecific] = useState(isSpecific);
  // Follows the model when its state flips. Once the last filled field is cleared, `isSpecific`
  // turns false and the choice returns to matching all. Comparing with the previous value keeps
  // the user's own choice as long as the model stays the same.
  if (isSpecific !== wasSpecific) {
    setWasSpecific(isSpecific);
    setShowsFields(isSpecific);
  }
  const groupName = useId();
  const choose = (specific: boolean) => {
    setShowsFields(specific);
    // Clears the stored values, as a value left behind would still make the event specific.
    if (!specific) onMatchAll();
  };
  return (
    <>
      {[false, true].map((specific) => (
        <p key={String(specific)}>
          <label className="checkbox">
            <input type="radio" name={groupName} checked={showsFields === specific} onChange={() => choose(specific)} />
            {specific ? `Match a specific ${subject}` : `Match all ${subject}s`}
          </label>
        </p>
      ))}
      {showsFields && children}
    </>
  );
}

/**
 * Whitespace alone counts as blank, so it does not make a match specific.
 */
const isBlank = (text?: string): boolean => !text?.trim();

/**
 * Returns a function, so the command runs only when the field asks for suggestions and not on each
 * render. 'ErrorCodes' leads to `bpmn.project.getAllUniqueErrorCodes`.
 */
const suggest =
  ({ quarrow, editorDocument }: PaneFormProps, subject: string) =>
  (): Promise<string[]> =>
    quarrow.commands.executeCommand(`bpmn.project.getAllUnique${subject}`, [editorDocument.uri]);
