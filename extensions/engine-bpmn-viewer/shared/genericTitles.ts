/** Elements of which an engine knows nothing, as the canvas names them, and how their panes are called. */
export const genericTitles: Partial<Record<string, string>> = {
  'bpmn:DataStoreReference': 'Data Store',
  'bpmn:TextAnnotation': 'Text Annotation',
  'bpmn:Association': 'Association',
  'bpmn:MessageFlow': 'Message Flow',
  'bpmn:Collaboration': 'Collaboration',
  'bpmn:Lane': 'Lane',
  'bpmn:Group': 'Group',
  label: 'Label',
};
