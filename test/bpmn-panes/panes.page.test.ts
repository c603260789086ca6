/*
 * Checks the panes at the right of a BPMN diagram in a real browser: which ones appear for a
 * selection, and what typing, Tab, Enter and undo do to the model. Each test gets a fresh diagram
 * from openPanes and selects elements through its select, which returns once the drawing has
 * caught up with the selection. Fields can therefore be used right after it. One long test goes
 * through the text fields of all panes it can reach, and the others follow single ways through a
 * form.
 */
import { beforeAll, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { openDiagram } from '../bpmn-editor/openDiagram';
import { buildAllKinds } from './allKinds';

// large, and loaded piece by piece here: that may take longer than a test
beforeAll(async () => {
  await import('../../components/code-editor/createWidget');
});

async function openPanes() {
  const diagram = await openDiagram(buildAllKinds());
  const { halvek, editorDocument, model } = diagram;
  halvek.panes.showPaneArea('right');
  return {
    ...diagram,
    /** Answers the ids of the panes that are drawn for these elements. */
    async select(...ids: string[]): Promise<string[]> {
      model.selection.selectElements(ids);
      // The expected panes come from the same providers that the window asks, in the same order. A
      // provider that declines yields an empty array, which flatMap drops.
      const panes = halvek.panes.getViewData().right.paneGroups[0]!.panes.flatMap(({ id, providerId }) => {
        const provider = halvek.panes.getPaneProvider(providerId);
        if (!provider.shouldBeDisplayed!(editorDocument, model, halvek)) return [];
        return { id, title: provider.getPaneTitle(editorDocument, model, halvek) };
      });
      // The drawing lags behind the selection. Comparing the whole list of titles also shows that
      // panes of the previous selection are gone.
      await expect.poll(getTitles, eager).toEqual(panes.map(({ title }) => title));
      const elementId = ids[0]?.replace(/_label$/, ''); // a label leads to what it names
      // Two elements of one kind have the same titles, so just the shown id proves that the form
      // has changed over. For UserTask_label the id to wait for is UserTask.
      if (ids.length === 1) await expect.poll(getShownId, eager).toBe(elementId);
      // A pane's header can be there before its content, and a test that looked for fields too
      // early would find none.
      await expect.poll(() => getPanes().every((pane) => pane.querySelector('.pane__content')?.firstChild), eager).toBe(true);
      return panes.map(({ id }) => id);
    },
  };
}

/**
 * Polls every 5 milliseconds, because select waits up to three times per call and the long test
 * calls it for all elements and again after each field.
 */
const eager = { interval: 5 };
const getPanes = () => [...document.querySelectorAll<HTMLElement>('.pane-area--right .pane')];
const getTitles = () => getPanes().map((pane) => pane.querySelector('.pane-header__title')!.textContent);
/**
 * Titles and panes have the same order, so the position of the title is that of the pane. Without
 * such a pane indexOf gives -1, and the result is undefined instead of an error.
 */
const getShownId = () => getPanes()[getTitles().indexOf('Basic Properties')]?.querySelector('input')?.value;

test.each([
  [[], 'Definition, Processes'],
  [['Participant'], 'Process, Basic Properties, Custom properties'],
  [['CollapsedPool'], 'Basic Properties, Custom properties'],
  [
    ['TimerStartEvent'],
    'Timer Start Event, Default Custom Start Token, Basic Properties, Correlation Metadata, Post Script, Custom properties',
  ],
  [['UserTask', 'ManualTask'], 'Selected Elements'],
])('the panes for %j', async (ids, titles) => {
  const { select } = await openPanes();
  await select(...ids);
  expect(getTitles().join(', ')).toBe(titles);
});

/**
 * The selector covers plain inputs that are enabled, one-line editors and text areas. A disabled
 * input takes no text and is left out.
 */
const texts = '.form-control:enabled, .one-line-editor, .pane__textarea';

test('every text field of every pane writes what was typed, as one step, and nothing to whoever only passes through', async () => {
  const { model, adapter, select } = await openPanes();
  const readXml = async () => (await adapter.getXml()).split('<bpmndi:')[0]; // without the places of labels, which the kit keeps
  const original = await readXml();
  // A pane that appears for many elements is tested with the first one that shows it, which keeps
  // the run short.
  const seen = new Set<string>();
  const faults: string[] = [];
  for (const { id } of model.elements.getAllElements()) {
    // The ids come in the order in which the panes are drawn, so the index also finds the pane in
    // the page.
    for (const [index, paneId] of (await select(id)).entries()) {
      if (seen.has(paneId)) continue;
      seen.add(paneId);
      // The fields are looked up anew each time, since a change or a new selection may redraw the
      // pane and leave old nodes outside the page.
      const getFields = () => getPanes()[index]!.querySelectorAll<HTMLElement>(texts);
      for (const position of getFields().keys()) {
        const field = getFields()[position]!;
        // A retention period takes just a positive integer, so a letter would be refused and look
        // like a field that writes nothing.
        const isNumber = field.closest('.form-group')?.textContent.startsWith('Retention Period');
        await type(field, isNumber ? '3' : 't');
        const written = await readXml();
        await drawPanes();
        await passThrough(getFields()[position]!);
        const isKept = written === (await readXml());
        model.undo();
        // A field is at fault if typing left the XML as it was, if passing through changed it, or
        // if a single undo did not bring back the original with nothing left to undo. Faults are
        // collected, so one run names all such fields by pane and position.
        if (written === original || !isKept || model.canUndo() || (await readXml()) !== original) faults.push(`${paneId} ${position}`);
        await select(id); // an id that was typed is shown until then
        await drawPanes();
      }
    }
  }
  expect(faults).toEqual([]);
  // Without a lower bound the test would also pass if hardly any pane had been found.
  expect(seen.size).toBeGreaterThan(90);
}, 600_000);

async function type(field: HTMLElement, text: string): Promise<void> {
  field.focus();
  await expect.poll(() => field.querySelector('.code-editor__preview'), eager).toBeNull(); // it becomes an editor now
  // An input is confirmed with Enter, while the other fields hand over their text when they lose
  // the focus below.
  await userEvent.keyboard(field.matches('input') ? `${text}{Enter}` : text);
  // The focus may sit in an editor inside the field, so it is the active element that is left, not
  // the field itself.
  (document.activeElement as HTMLElement).blur();
}

/** Opens the list of a field that has one, and goes on. */
async function passThrough(field: HTMLElement): Promise<void> {
  field.focus();
  field.click();
  await drawPanes();
  if (field.matches('.pane__textarea')) await letTabLeadOn();
  await userEvent.tab();
}

/** Tab indents in a script until Escape is pressed, and that closes a list of suggestions first, which may come late. */
async function letTabLeadOn(): Promise<void> {
  const { monaco } = await import('../../components/code-editor/monaco');
  const { EditorOption, getEditors } = monaco.editor;
  const pressEscape = async () => {
    await userEvent.keyboard('{Escape}');
    // Asks just the editor that has the focus; once its tabFocusMode is on, Tab moves on instead
    // of indenting.
    return getEditors().some((editor) => editor.hasTextFocus() && editor.getOption(EditorOption.tabFocusMode));
  };
  await expect.poll(pressEscape).toBe(true);
}

/**
 * The first callback runs before the next frame is painted, the second one a frame later, when
 * what the first frame drew is in place.
 */
const drawPanes = () => new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve)));

const getField = (label: string) => page.getByLabelText(label, { exact: true });

async function fill(label: string, text: string): Promise<void> {
  await getField(label).fill(text);
  await userEvent.keyboard('{Enter}');
}

test('a renamed element keeps its form, and the user goes on with the next field', async () => {
  const { model, select } = await openPanes();
  await select('EscalationEndEvent');
  await expect.element(getField('Element Name')).toHaveValue('');
  // No Enter is pressed: leaving the field with Shift+Tab is what takes over the name, and the id
  // 'askTheBoss' is made from it. The form must survive this change of id, or the focus would be
  // lost on its way to the previous field.
  await getField('Element Name').fill('Ask the boss');
  await userEvent.tab({ shift: true });
  await expect.element(getField('Element ID')).toHaveValue('askTheBoss');
  await expect.element(getField('Element ID')).toHaveFocus();
  expect(model.selection.getOnlyElementOrNull()!.id).toBe('askTheBoss');
});

test('who leaves an expression with Enter goes on with the next field, and no key changes the diagram', async () => {
  const { model, select, move } = await openPanes();
  await select('HttpServiceTask');
  const getExpression = (name: string) => page.getByRole('textbox', { name, exact: true });
  await expect.element(getExpression('Url')).toBeInTheDocument();
  (getExpression('Url').element() as HTMLElement).focus();
  await userEvent.keyboard('a{Enter}');
  await expect.poll(() => (model.elements.getById('HttpServiceTask') as { url?: string }).url).toBe('a');
  move('ManualTask'); // a drawing that appears or changes takes the focus when nothing else is in use
  await drawPanes();
  expect(document.activeElement!.localName).toBe('body'); // in the drawing, Delete would remove the task
  // The browser remembers where the focus was last, so Tab goes on behind Url and not at the start
  // of the page.
  await userEvent.tab();
  await expect.element(getExpression('Authorization')).toHaveFocus();
});

test('who chose a text with the keyboard goes on from there, and an undo shows the previous one', async () => {
  const { model, select } = await openPanes();
  await select('SendTask');
  await userEvent.click(getField('Message'));
  await userEvent.keyboard('order{Enter}');
  await expect.poll(() => (model.selection.getOnlyElementOrNull() as { message?: string }).message).toBe('order');
  await drawPanes();
  await expect.element(getField('Message')).toHaveFocus();
  // The undo happens in the model and not in the field, which must nevertheless show the old value
  // while it has the focus.
  model.undo();
  await expect.element(getField('Message')).toHaveValue('');
});

// Each row gives an id and the errors it causes. An empty id breaks two rules at once, a prefix
// with a colon is allowed, and the ids of the definitions and the process count as taken.
test.each([
  ['bpmn:Task_1', []],
  ['', ['ID must not be empty', 'ID has to be QName compliant']],
  ['1st', ['ID has to be QName compliant']],
  ['Definitions_1', ['ID has to be unique']],
  ['Process_1', ['ID has to be unique']],
])('the id "%s" of an element', async (id, errors) => {
  const { model, select } = await openPanes();
  await select('UserTask');
  await fill('Element ID', id);
  await expect
    .poll(() => [...document.querySelectorAll('.text-input__validation-error')].map((error) => error.textContent))
    .toEqual(errors);
  // An accepted id finds the element and a refused one finds nothing. This holds for Definitions_1
  // and Process_1 too: they are taken, yet getById does not answer them.
  expect(model.elements.getById(id) !== null).toBe(errors.length === 0);
});

test('a retention period is stored in days and shown in the largest unit', async () => {
  const { model, select } = await openPanes();
  const getDays = () => model.elements.getCustomProperties('Participant')?.[0]?.value;
  const chooseUnit = async (unit: string) => {
    await userEvent.click(document.querySelector('.retention-period .select__control')!);
    await userEvent.click(document.querySelector(`[data-test-option-value="${unit}"]`)!);
  };
  await select('Participant');
  await chooseUnit('Weeks');
  await fill('Retention Period', '2');
  await expect.poll(getDays).toBe('14');
  // A leading zero is refused. The 3 entered next gives 3 * 7 = 21 days, so the unit is still
  // weeks after the error.
  await fill('Retention Period', '05');
  await expect.element(page.getByText('Must be a positive integer or empty')).toBeVisible();
  await fill('Retention Period', '3');
  await expect.poll(getDays).toBe('21');
  // Another unit keeps the number and changes the days: 3 months are stored as 3 * 30 = 90 and
  // shown as 3 again.
  await chooseUnit('Months');
  await expect.poll(getDays).toBe('90');
  await expect.element(getField('Retention Period')).toHaveValue('3');
});

test('several elements get a colour in one step', async () => {
  const { model, select } = await openPanes();
  // Just one of the two tasks has a colour, so the selection is mixed and the select shows
  // 'Multiple Colors'.
  model.elements.setColor('UserTask', { backgroundColor: '#ffcdd2', borderColor: '#e53935' });
  await select('UserTask', 'ManualTask');
  await userEvent.click(page.getByText('Multiple Colors'));
  await userEvent.click(page.getByRole('option', { name: 'Blue' }));
  expect(['UserTask', 'ManualTask'].map((id) => model.elements.getColor(id)?.borderColor)).toEqual(['#1e88e5', '#1e88e5']);
  model.undo();
  // One undo restores both tasks, each to its own former state: the red border of the first, and
  // no colour at all for the second.
  expect(['UserTask', 'ManualTask'].map((id) => model.elements.getColor(id)?.borderColor)).toEqual(['#e53935', undefined]);
});

test('a custom property is changed in its place, also behind hidden ones', async () => {
  const { model, select } = await openPanes();
  model.elements.setCustomProperty('UserTask', 'engine.runPreScript', 'token');
  model.elements.setCustomProperty('UserTask', 'mine', 'old');
  await select('UserTask');
  const getNames = () => [...document.querySelectorAll<HTMLInputElement>('[placeholder=Name]')].map(({ value }) => value);
  // The first property is internal and hidden, and the empty name at the end is the row for a new
  // property.
  await expect.poll(getNames).toEqual(['mine', '']);
  // The first visible row is the second stored property. Writing by visible position would
  // overwrite engine.runPreScript. The blanks around the value are cut off.
  await page.getByPlaceholder('Value').first().fill(' new ');
  await userEvent.keyboard('{Enter}');
  expect(model.elements.getCustomProperties('UserTask')).toEqual([
    { name: 'engine.runPreScript', value: 'token' },
    { name: 'mine', value: 'new' },
  ]);
  await userEvent.click(page.getByText('Show internal custom properties'));
  await expect.poll(getNames).toEqual(['engine.runPreScript', 'mine', '']);
});

test('from the name of a custom property Tab leads to its value, also where the property has a pane of its own', async () => {
  const { model, select } = await openPanes();
  await select('UntypedTask');
  await userEvent.click(page.getByPlaceholder('Name'));
  // Shift+Enter puts a line break into the value, and Tab leaves it for the row of the next new
  // property.
  await userEvent.keyboard('enabled{Tab}no{Shift>}{Enter}{/Shift}way{Tab}');
  expect(model.elements.getCustomProperties('UntypedTask')).toEqual([{ name: 'enabled', value: 'no\nway' }]);
  // Nothing is clicked here: the keys arrive in the right fields just if each Tab leads from name
  // to value and on to the new row's name.
  await userEvent.keyboard('second{Tab}2{Tab}third{Tab}3{Tab}');
  await userEvent.click(page.getByPlaceholder('Name').first());
  // Tab selects the text of the field it enters, so Delete empties the value, and 'next' replaces
  // the name 'second' while its value 2 stays.
  await userEvent.keyboard('{Control>}a{/Control}{Delete}{Tab}{Delete}{Tab}next{Tab}'); // an empty row goes, and the next one is the next
  expect(model.elements.getCustomProperties('UntypedTask')).toEqual([
    { name: 'next', value: '2' },
    { name: 'third', value: '3' },
  ]);
});

test('a call of another process gives up a start event that this one lacks', async () => {
  const { model, select } = await openPanes();
  model.elements.setElementProperty('CallActivity', 'callActivity', { processModelId: 'order', startEventId: 'ordered' });
  await select('CallActivity');
  await userEvent.click(document.querySelector('.pane-area--right [role=combobox]')!);
  await userEvent.keyboard('{Control>}a{/Control}delivery{Enter}');
  const read = () => model.elements.getElementPropertyValue('CallActivity', 'callActivity');
  // The start event 'ordered' belonged to the process 'order', so it must go when the call is
  // pointed at 'delivery'.
  await expect.poll(read).toMatchObject({ processModelId: 'delivery', startEventId: undefined });
});
