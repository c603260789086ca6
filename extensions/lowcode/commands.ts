/*
 * Defines the low-code commands: adding a single external task or form, adding all of a diagram,
 * and clearing the web view storage. The two single additions come from one factory and differ
 * only in action and parameter name.
 */
import type { CommandTable } from '../../workbench/commands/registerCommands';
import { addAllImplementations } from './addAllImplementations';
import { type Action, callLowCodeEditor } from './callLowCodeEditor';
import { pickLowCodeUrl } from './pickLowCodeUrl';

export const commands: CommandTable = {
  'lowcode.addExternalTask': add('external task', 'addExternalTask', 'externalTaskTopic'),
  'lowcode.addAllImplementations': {
    search: 'LowCode: Add All Implementations from Current Diagram',
    run: addAllImplementations,
  },
  'lowcode.addCustomForm': add('custom form', 'addCustomForm', 'customForm'),
  'lowcode.clearStorage': {
    search: 'LowCode: Clear Cookies and Local Storage',
    async run({ commands, notifications }) {
      await commands.executeCommand('std.shell.clearWebViewStorage');
      const content = 'Cleared cookies and local storage. Please reload open LowCode editors.';
      notifications.open({ type: 'info', source: 'lowcode', content });
    },
  },
};

function add(subject: string, action: Action, parameter: string): CommandTable[string] {
  return {
    /** Asks for the address, where there are several, unless it is given. */
    async run(halvek, flowName: string, name: string, url?: string) {
      try {
        // For the topic "pay" in the flow "Order" the page receives flowName "Order" and
        // externalTaskTopic "pay".
        await callLowCodeEditor(halvek, url ?? (await pickLowCodeUrl(halvek)), action, { flowName, [parameter]: name });
      } catch (error) {
        console.error(`Error adding ${subject}:`, error);
        // Passed on after logging, since addAllImplementations relies on the failure to stop its
        // loop and report it.
        throw error;
      }
    },
  };
}
