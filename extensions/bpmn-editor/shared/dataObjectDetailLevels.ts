/**
 * Maps each level of detail to the element types that it hides. The larger lists are built by
 * spreading the smaller ones, so a level hides at least what the one before it hides: 0, 1, 2 and
 * then 4 types.
 */
const inputs = ['bpmn:DataInputAssociation'];
const associations = [...inputs, 'bpmn:DataOutputAssociation'];

interface DetailLevel {
  id: string;
  label: string;
  hiddenTypes: string[];
}

const showAll: DetailLevel = { id: 'showAll', label: 'Show everything', hiddenTypes: [] };

/** How much of the data objects a canvas shows. */
export const dataObjectDetailLevels: DetailLevel[] = [
  showAll,
  { id: 'hideInputAssociations', label: 'Hide input associations', hiddenTypes: inputs },
  { id: 'hideAllAssociations', label: 'Hide all associations', hiddenTypes: associations },
  { id: 'hideAll', label: 'Hide everything', hiddenTypes: [...associations, 'bpmn:DataObjectReference', 'bpmn:DataObject'] },
];

/** An unknown level shows everything. */
export const getDataObjectDetailLevel = (id: unknown): DetailLevel => dataObjectDetailLevels.find((level) => level.id === id) ?? showAll;
