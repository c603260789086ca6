/*
 * Supplies two sample configurations for the quick jump view: a minimal one and one that mixes
 * badges, keystrokes and a custom prompt. Entries either carry their own callback or name a
 * command, and those that open a document are built by a shared helper.
 */
import type { QuickJumpEntry, QuickJumpOptions } from '../../../workbench/views/QuickJumpView';
import type { ExampleData } from './Examples';

export const quickJumpExamples: ExampleData<QuickJumpOptions>[] = [
  {
    title: 'Some options, no sections',
    data: {
      entries: [
        {
          type: 'callback',
          label: 'label',
          sublabel: 'sublabel',
          callbackFn: () => {},
          badges: [{ type: 'text', text: 'Recently used' }],
        },
        { type: 'command', label: 'label2', sublabel: 'sublabel2', command: 'std.empty' },
      ],
    },
  },
  {
    title: 'Several variations of badges and keystrokes',
    data: {
      prompt: '>>>',
      entries: [
        {
          type: 'command',
          label: 'Open command search',
          command: 'std.quickJump.showCommands',
          badges: [
            { type: 'icon', icon: 'fal fa-clock' },
            { type: 'text', text: 'Recently used' },
          ],
        },
        openDocument('Contributor Labs', 'about:contributor-labs', { formattedKeystroke: 'cmd+x' }),
        openDocument('Order.bpmn', 'file:///home/ann/processes/Order.bpmn', {
          formattedKeystroke: 'cmd+y',
          badges: [{ type: 'text', text: 'Other commands' }],
        }),
        openDocument('Invoice.bpmn', 'file:///home/ann/processes/Invoice.bpmn'),
      ],
    },
  },
];

/**
 * The URI serves both as the visible sublabel and as the command's one argument. Because more is
 * spread last, its badges and keystroke are added to the entry, and leaving it out adds no keys.
 * The array above calls this while the module loads, which works because function declarations are
 * hoisted; a const arrow function here would throw.
 */
function openDocument(label: string, uri: string, more: Pick<QuickJumpEntry, 'badges' | 'formattedKeystroke'> = {}): QuickJumpEntry {
  return { type: 'command', label, sublabel: uri, command: 'std.editor.focusOrOpenDocument', commandArgs: [uri], ...more };
}
