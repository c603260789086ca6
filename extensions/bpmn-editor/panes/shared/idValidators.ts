import { notBlankValidator, patternValidator, type Validator } from '../../../../components/forms/validators';
import type { BpmnDocumentModel } from '../../document/BpmnDocumentModel';

const qName = /^([a-z][\w.-]*:)?[a-z_][\w.-]*$/i;

/** For a new id of the thing that has `currentId`. */
export const createIdValidators = ({ elements }: BpmnDocumentModel, currentId: string): Validator[] => [
  notBlankValidator('ID must not be empty'),
  patternValidator('ID has to be QName compliant', qName),
  (id) => (id !== currentId && elements.getAllIds().includes(id) ? ['ID has to be unique'] : []),
];
