import type { BpmnElement } from '../../shared/elements/BpmnElement';

/** Empty when the element has no such property. */
export const getCustomProperty = ({ customProperties }: BpmnElement, name: string): string =>
  customProperties?.find((property) => property.name === name)?.value ?? '';
