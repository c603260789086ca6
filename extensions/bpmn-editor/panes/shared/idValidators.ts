import type { Validator } from '../../../../components/forms/validators';
import type { BpmnDocumentModel } from '../../document/BpmnDocumentModel';
import { createUniqueIdValidators } from '../../shared/uniqueIdValidators';

/** For a new id of the thing in the diagram that has `currentId`. */
export const createIdValidators = ({ elements }: BpmnDocumentModel, currentId: string): Validator[] =>
  createUniqueIdValidators(currentId, () => elements.getAllIds());
