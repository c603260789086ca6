import { notBlankValidator, patternValidator, type Validator } from '../../../components/forms/validators';

const qName = /^([a-z][\w.-]*:)?[a-z_][\w.-]*$/i;

/** For a new id of the thing that has `currentId`. */
export const createUniqueIdValidators = (currentId: string, getTakenIds: () => string[]): Validator[] => [
  notBlankValidator('ID must not be empty'),
  patternValidator('ID has to be QName compliant', qName),
  (id) => (id !== currentId && getTakenIds().includes(id) ? ['ID has to be unique'] : []),
];
