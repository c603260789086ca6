/*
 * Builds a workbench without a user interface for tests of the engine commands and connects it to
 * a running engine. Dialogs are answered from a queue that the test fills, and their titles are
 * collected, so a test runs a command and then looks at questions, notifications and the engine.
 * Diagrams are text documents with a fixed set of elements attached, whatever their text says. The
 * promise is fulfilled once the engine is connected, so commands can follow at once.
 */
import { BpmnElementKind } from '../../extensions/bpmn-editor/shared/elements/BpmnElementKind';
import * as engineCore from '../../extensions/engine-core';
import * as engineMenubar from '../../extensions/engine-menubar';
import * as std from '../../extensions/std';
import { TextDocumentModel } from '../../extensions/text-editor/TextDocumentModel';
import * as tolvaneBrowser from '../../extensions/tolvane-browser';
import type { DialogFormData } from '../../workbench/dialogs/DialogOptions';
import type { RunningEngine } from '../engine/startEngine';
import { createTestHalvek } from '../workbench/createTestHalvek';

interface Answer {
  /** The button; null closes the dialog. */
  response: string | null;
  formData?: DialogFormData;
}

/** What is asked of a diagram before it is deployed. */
const elements = {
  // Other kinds than these two get an empty list, so callers can loop over the result without a
  // check.
  getByType: (kind: string) =>
    ({ [BpmnElementKind.Definition]: [{ id: 'Shop' }], [BpmnElementKind.Process]: [{ id: 'Order', isExecutable: true }] })[kind] ?? [],
};

class DiagramText extends TextDocumentModel {
  static override create = async (...args: Parameters<typeof TextDocumentModel.create>) =>
    Object.assign(await TextDocumentModel.create(...args), { elements });
}

/** A window without views that is connected to the engine. Its diagrams are plain texts. */
export async function openEngineWorkbench(engine: RunningEngine, files: Record<string, string> = {}) {
  const { halvek } = createTestHalvek({ files });
  const questions: string[] = [];
  const answers: Answer[] = [];
  halvek.dialog.on('EVENT_OPEN_DIALOG', ({ options, responseCallbackFn }) => {
    // A dialog without a title is recorded by its type, so each one leaves an entry.
    questions.push('title' in options ? options.title! : options.type);
    const { response, formData } = answers.shift() ?? { response: null };
    const isCancel = response === null || response === 'cancel';
    // The answer comes in a microtask, after the code that opened the dialog has finished its
    // current step, and not in the middle of the event.
    queueMicrotask(() => responseCallbackFn({ wasCancelled: isCancel, response: response ?? undefined, formData }));
  });
  halvek.icons.setComponent(Object.assign(() => null, { registerIcon() {} }));
  await halvek.initialize(async () => {
    // The document type is registered before the extensions load, and these load one after the
    // other in the order of the list.
    halvek.editors.registerDocumentType('bpmn', {
      uriMatch: /\.bpmn$/,
      modelKey: 'DiagramText',
      modelConstructor: DiagramText,
      rendererKey: 'text',
      rendererConstructor: () => null,
      icon: '',
    });
    for (const extension of [std, engineCore, engineMenubar, tolvaneBrowser]) await extension.onLoad(halvek);
  });
  // The listener has to be in place before the engine is added, or a quick connection could be
  // missed and the wait would not end.
  const isConnected = new Promise((resolve) => halvek.engines.once('EVENT_ENGINE_CONNECTION_CONNECTED', resolve));
  halvek.engines.syncFromTolvanes([{ engineUrl: engine.url, name: 'Staging', authorityUrl: '', lowcodeUrls: [] }]);
  await isConnected;
  return {
    halvek,
    /** Titles of the dialogs that were shown. */
    questions,
    /** What the user will answer, in this order; every further dialog is closed. */
    answers,
    // Packs the arguments into the array that `executeCommand` takes.
    run: (command: string, ...args: unknown[]) => halvek.commands.executeCommand<Promise<unknown>>(command, args),
    getNotifications: () => halvek.notifications.getAllNotifications().map(({ options }) => String(options.content)),
  };
}
