/**
 * Holds the Markdown of the help page and the id it is registered under.
 */
export const BPMN_DIFF_HELP_TEXT_ID = 'bpmn-diff/home';

export const helpText = [
  '---',
  'title: BPMN Diff-View',
  '---',
  '',
  '# BPMN Diff-View',
  '',
  'Shows two versions of a diagram side by side, with every change marked on them.',
  '',
].join('\r\n');
