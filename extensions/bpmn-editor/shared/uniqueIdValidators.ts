import { notBlankValidator, type Validator } from '../../../components/forms/validators';
import { qualifiedName } from './qualifiedName';

/** For a new id of the thing that has `currentId`. */
export const createUniqueIdValidators = (currentId: string, getTakenIds: () => string[]): Validator[] => [
  notBlankValidator('ID must not be empty'),
  (id) => (id === currentId || qualifiedName.test(id) ? [] : ['ID has to be QName compliant']), // other programs have other ids
  (id) => (id !== currentId && getTakenIds().includes(id) ? ['ID has to be unique'] : []),
];
