/*
 * Plugs the engine features into the workbench: onLoad registers one help text and then the
 * command sets, each through registerCommands with the same halvek. The sets live in the modules
 * under commands/; nothing here runs them. Besides that, the module passes on helpers from
 * shared/, so that importing it is enough to reach them. An extension needs onLoad to have run
 * before it calls a command of these sets, whereas the re-exported helpers work without it.
 */
import { registerCommands } from '../../workbench/commands/registerCommands';
import type { Halvek } from '../../workbench/Halvek';
import { createDeleteCommands } from './commands/deleteCommands';
import { deployCommands } from './commands/deployCommands';
import { eventCommands } from './commands/eventCommands';
import { oauthCommands } from './commands/oauthCommands';
import { processModelCommands } from './commands/processModelCommands';
import { createRetryCommands } from './commands/retryCommands';
import { signInCommands, tellOfEndedLogins } from './commands/signInCommands';
import { startCommands } from './commands/startCommands';
import { createTerminateCommands } from './commands/terminateCommands';
import { httpServiceTaskHelpText } from './helpText';

export { addLinksToErrorDialogContent } from './shared/addLinksToErrorDialogContent';
export { getHumanizedDateTime, getHumanizedDurationFromValue, getHumanizedTimeAndOmitDateForToday } from './shared/dateTimes';
export {
  getEngineLabel,
  getEventTypeText,
  getHumanReadableCronjobPropertyName,
  getHumanReadableFlowNodeInstancePropertyName,
  getHumanReadableProcessInstancePropertyName,
} from './shared/displayTexts';
export { extractEngineUrlFromDocumentUrl, getParametersFromDocumentUrl } from './shared/documentUris';
export { ProcessDefinition } from './shared/ProcessDefinition';
export { getShortCorrelationId, getShortFlowNodeInstanceId, getShortMultiInstanceId, getShortProcessInstanceId } from './shared/shortIds';

/** The exports above are for extensions that users install; packaged ones take them from `shared/`. */
export function onLoad(halvek: Halvek): void {
  // The key is how the help text is looked up, so changing it here means changing it wherever this
  // topic is opened.
  halvek.helpTexts.registerHelpTexts({ 'bpmn/properties/http_service_task': httpServiceTaskHelpText });
  registerCommands(halvek, { 'engine.getManager': { run: ({ engines }) => engines } });
  // This set is built by a call while loading, unlike deployCommands below, which is a finished
  // value as soon as its module is imported.
  registerCommands(halvek, createDeleteCommands());
  registerCommands(halvek, deployCommands);
  registerCommands(halvek, processModelCommands);
  registerCommands(halvek, eventCommands);
  registerCommands(halvek, createRetryCommands());
  registerCommands(halvek, startCommands);
  registerCommands(halvek, createTerminateCommands());
  registerCommands(halvek, signInCommands);
  // Not a set of commands: it receives the whole halvek, after the sign-in commands have been
  // registered.
  tellOfEndedLogins(halvek);
  registerCommands(halvek, oauthCommands);
}
