import type { Step } from './Step';

const prefix = 'engine.setCorrelationMetadata.';

/** A flow node may note something about the whole correlation before it begins, such as how far the work has come. */
export function setCorrelationMetadata(step: Step): void {
  const properties = step.node.extensionElements.camundaExtensionProperties.filter(({ name }) => name.startsWith(prefix));
  if (properties.length === 0) return;
  const { metadata } = step.walk.store.getCorrelation(step.instance.correlationId);
  for (const { name, value = '' } of properties) metadata[name.slice(prefix.length)] = step.interpolate(value);
  step.walk.announce('correlationMetadataChanged', step.instance);
}
