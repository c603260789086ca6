/*
 * Provides the panes that mainly explain an element instead of configuring it. A table of
 * sentences is turned into one small component per entry, each showing its sentence together with
 * the help link of the pane. Text annotations and groups are the exceptions: they have a single
 * editable value, which is read from the element and written back through the model. None of the
 * components keeps state of its own.
 */
import { mapValues } from 'es-toolkit';
import { PaneProperty } from '../../../components/forms/PaneProperty';
import { assertElementKind } from '../shared/elements/assertElementKind';
import { BpmnElementKind as Kind } from '../shared/elements/BpmnElementKind';
import { CodeProperty } from './shared/CodeProperty';
import { HelpSentence } from './shared/HelpSentence';
import type { PaneFormProps, PaneForms } from './shared/PaneForm';

/** By the pane that holds nothing else. */
const sentences = {
  PropertiesUntypedTask: 'Untyped tasks can be used to model the overall structure of a process, before making it more specific.',
  PropertiesManualTask: 'A manual task is used to represent work that has to be performed and confirmed by a human.',
  PropertiesCompensationEndEvent:
    'The Compensation End Event is a specialized End Event that indicates that a Compensation is necessary. It is currently not supported by the Engine.',
  PropertiesCancelEndEvent:
    'The Cancel End Event is a specialized End Event that is designed to cancel a Transaction Sub-Process. It is currently not supported by the Engine.',
  PropertiesCancelBoundaryEvent:
    'The Cancel Boundary Event is a specialized Boundary Event that is triggered if a Cancel Event is triggered in the Transaction Sub-Process. It is currently not supported by the Engine.',
  PropertiesTerminationEndEvent:
    'The Termination End Event is a specialized End Event that is designed to immediately end the Process and all containing flow node instances.',
  PropertiesCompensationIntermediateThrowEvent:
    'The Compensation Intermediate Throw Event is a specialized Intermediate Event that indicates that a Compensation is necessary. It is currently not supported by the Engine.',
  PropertiesCompensationBoundaryEvent:
    'The Compensation Boundary Event is a specialized Boundary Event that is triggered if a Compensation Event is triggered in the process. It is currently not supported by the Engine.',
  PropertiesCompensationStartEvent:
    'The Compensation Start Event is a specialized Start Event that is triggered by a Compensation Event from another Process or Participant respectively. It is currently not supported by the Engine.',
  PropertiesEndEvent:
    'An end event is used to represent the end of a path. Each process must contain at least one end event. There are several types of end events.',
  PropertiesStartEvent:
    'A start event is used to represent the start of a process path. Each process must contain at least one start event. There are several types of start events.',
  PropertiesIntermediateEvent:
    'An intermediate event is used to catch or throw something, e.g. a message. There are several types of intermediate events.',
  PropertiesBoundaryEvent:
    'A boundary event is attached to a task and used to catch events from the task e.g. an error event. There are several types of boundary events.',
  PropertiesDefaultFlow: 'Default Flows can be used as fallback if no condition matches.',
  PropertiesMessageFlow: 'The Message Flow is a specialized flow that describes the target of a Message.',
  PropertiesSequenceFlow: 'A sequence flow is used to connect flow objects in a process.',
  PropertiesTransaction:
    'Transactions were used to facilitate business scenarios with transactions whose execution could last many days or weeks until the set of Activities is completed. It is currently not supported by the Engine.',
  PropertiesSubprocess: 'A Subprocess is defined inside a parent process.',
  PropertiesEventSubprocess:
    'An Event Subprocess is a specialized Subprocess that is triggered by an event. The triggering event is modeled as a Start Event.',
  PropertiesParallelMultiInstance: 'A parallel multi instance is used to process a list of values in parallel.',
  PropertiesDataObject: 'Data Objects present a simple way of storing data for a process instance globally.',
  PropertiesDataInputAssociation: 'This is a Data Input Association from a Data Object to a Flow Node (event or task).',
  PropertiesDataOutputAssociation: 'This is a Data Output Association from a Flow Node (event or task) to a Data Object.',
  PropertiesDataStore:
    'Data Stores symbolize a data source that exists in an external system, outside of the engine. It has only a symbolic value',
};

/**
 * mapValues keeps the keys, so the entry PropertiesManualTask becomes a form under the same name;
 * a new explanatory pane needs just another sentence. The two editable forms come after the spread
 * and would win over a sentence with the same key. `satisfies` checks the result against PaneForms
 * while keeping the exact keys in the type.
 */
export const forms = {
  ...mapValues(sentences, createInformation),
  PropertiesTextAnnotation: TextAnnotation,
  PropertiesGroup: Group,
} satisfies PaneForms;

/**
 * Runs once per sentence when the module loads, not per render, so each form keeps its identity
 * and React does not remount it. Being a function declaration, it can be used above its place.
 * mapValues also passes the key, which is ignored here.
 */
function createInformation(sentence: string) {
  // Takes just what the help link needs; model and element are left aside, as the text is the same
  // for each element of the kind.
  return ({ quarrow, helpId }: PaneFormProps) => (
    <HelpSentence quarrow={quarrow} helpId={helpId}>
      {sentence}
    </HelpSentence>
  );
}

/**
 * The text is read from `element.text` but written under the property name 'textAnnotation', the
 * same name that the fragment type 'bpmn.text' uses. Whoever renames one of them has to change the
 * other, or the pane and the tab no longer edit the same text.
 */
function TextAnnotation({ quarrow, editorDocument, model, element }: PaneFormProps) {
  // Narrows the general element of the props to the kind that has `text`; without it the access
  // below would not type-check.
  assertElementKind(element, Kind.TextAnnotation);
  return (
    <CodeProperty
      quarrow={quarrow}
      editorDocument={editorDocument}
      label="Text"
      language=""
      hasHint={false}
      size="tall"
      value={element.text}
      onChange={(text) => model.elements.setElementProperty(element.id, 'textAnnotation', text)}
    />
  );
}

/**
 * Here the property has one name for both directions, 'categoryValue'. The input holds no draft of
 * its own: what is typed goes to the model, and the new value comes back with the element.
 */
function Group({ model, element }: PaneFormProps) {
  assertElementKind(element, Kind.Group);
  return (
    <PaneProperty
      type="text"
      label="Category Value"
      value={element.categoryValue}
      onChange={(text) => model.elements.setElementProperty(element.id, 'categoryValue', text)}
    />
  );
}
