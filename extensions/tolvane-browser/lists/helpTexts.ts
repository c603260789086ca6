/**
 * Holds the help texts of three lists as Markdown with a head. Small helpers return arrays of
 * lines, which are spread into one another, and `write` joins them at the end. Wording that the
 * lists share, such as that on names and dates, is thus kept in one place.
 */
const dateExamples = ['`2026-04-13 10:30`: the 13th of April 2026, half past ten', '`2026-04`: the 1st of April 2026, midnight'];

/** Lines become those of a help text; its title stands in the head and in the first heading. */
function write(title: string, ...body: string[]): string {
  // The empty string at the end gives the text a final line break. Lines are joined with CRLF
  // here, so each body entry should be a single line: a break inside one would stay as it is.
  return ['---', '# Help text of a list in the engine browser', `title: ${title}`, '---', '', `# ${title}`, ...body, ''].join('\r\n');
}

/**
 * Puts a blank line before each text, as Markdown needs between paragraphs: `a` and `b` become
 * `''`, `a`, `''`, `b`.
 */
const paragraphs = (...texts: string[]) => texts.flatMap((text) => ['', text]);
/**
 * Only one blank line precedes the whole list, so the items stay together: `a` and `b` become
 * `''`, `- a`, `- b`.
 */
const list = (...items: string[]) => ['', ...items.map((item) => `- ${item}`)];

/**
 * The example must be a whole sentence with its full stop, since another sentence follows it
 * directly.
 */
const nameFilters = (example: string) =>
  paragraphs('### Name & ID Filters', `Upper and lower case make no difference: ${example} With "Partial Matching" a part is enough.`);

/**
 * Built once and spread into all three texts. The example for a bare year is added only here.
 */
const dateFilters = [
  ...paragraphs(
    '### Date Filters',
    'Dates are written as `YYYY-MM-DD HH:MM`. What you leave out stands for the start of the year, the month or the day:',
  ),
  ...list(...dateExamples, '`2026`: the 1st of January 2026, midnight'),
];

/**
 * The numbers in these texts, such as the first 50 instances and the 100 more, are plain words.
 * They follow no constant, so whoever changes such a limit must change them here too.
 */
export const listHelpTexts = {
  'tolvaneBrowser/properties/process-model-list': write(
    'Process Model List',
    ...paragraphs(
      'A process model describes how a process runs, and is what an engine executes.',
      'Every execution of a model is a process instance of its own.',
      'A new version of a model is used by new instances only; those that run already keep theirs.',
      '## Filters',
      'Filters leave the models that match all of them.',
    ),
    ...nameFilters('`order` finds `Order`.'),
    ...dateFilters,
  ),
  'tolvaneBrowser/properties/process-instance-list': write(
    'Process Instance List',
    ...paragraphs(
      'A process instance is one execution of a process model. It keeps the version of the model with which it was started: changing the diagram later does not affect it.',
      'There are two kinds of instances:',
    ),
    ...list(
      'automated ones, whose tasks all run by themselves, such as script tasks',
      'interactive ones, which wait for people at user tasks and manual tasks',
    ),
    ...paragraphs('## Filters', 'Filters leave the instances that match all of them.'),
    ...nameFilters('`order` finds the model `Order`. An id is found by its first part, as the table shows it.'),
    ...dateFilters,
    ...paragraphs(
      '### Filter Presets',
      'Filters that you need again can be saved: choose "Filters" above the list, then "Save as preset". The settings of the list offer your presets.',
      '## Limits',
      'An engine may hold very many instances. To spare the network, only the first 50 are listed.',
      'The button at the end of the list loads 100 more. Be careful with it when the engine is under heavy load.',
      'How many are listed at first can be chosen for each engine in the settings of the list: 50, 100, 250 or 500. The default is 50.',
    ),
  ),
  'tolvaneBrowser/properties/cyclic-timers': write(
    'Cyclic Timers',
    ...paragraphs('A cyclic timer starts a process again and again, at the times that its crontab names. To create one:'),
    ...list(
      'Draw a [timer start event](help://bpmn/properties/timer_start_event) in the diagram.',
      'Choose the timer type [cycle](help://bpmn/properties/timer_start_event_cycle).',
      'Enter a crontab such as `0 6 * * 1`, every Monday at six. The [syntax](https://en.wikipedia.org/wiki/Cron) is that of cron.',
      'Check "Enabled".',
      'Deploy the diagram to an engine.',
    ),
    ...paragraphs('## Filters', 'Filters leave the timers that match all of them.'),
    ...nameFilters('`order` finds the model `Order`.'),
    ...dateFilters,
  ),
};
