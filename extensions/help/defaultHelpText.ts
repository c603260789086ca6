/*
 * Holds the built-in help text: Markdown lines below a head that carries the title, with the
 * address of the bundled picture filled in.
 */
import timerStartEvent from './timerStartEvent.svg';

export const DEFAULT_HELP_TEXT_ID = 'home';

export const defaultHelpText = [
  '---',
  'title: Help',
  '---',
  '',
  '# Help',
  '',
  '## Introduction',
  '',
  'This is the help system.',
  '',
  `![Timer Start Event](<${timerStartEvent}>)`,
  '',
  'You can link [internet resources](https://www.omg.org/spec/BPMN/) and [other help texts](help://bpmn/properties/basic).',
  '',
].join('\r\n');
