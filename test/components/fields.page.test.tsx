import type { ReactNode } from 'react';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { PaneProperty } from '../../components/forms/PaneProperty';
import { composeValidators, notBlankValidator, patternValidator } from '../../components/forms/validators';
import { markWords } from '../../components/markText';
import { commitFocusedInput } from '../../workbench/editors/commitFocusedInput';
import { createPageRoot } from '../frame/createPageRoot';

function show(content: ReactNode) {
  const { root, element } = createPageRoot();
  root.render(content);
  return element;
}

test('a property is handed over when it is valid, and comes back with Escape', async () => {
  const changes: string[] = [];
  const onValidate = composeValidators(notBlankValidator('Must not be blank'), patternValidator('Only letters', /^\w+$/));
  show(<PaneProperty type="text" htmlId="id" label="ID" value="Task" onValidate={onValidate} onChange={(text) => changes.push(text)} />);
  const input = page.getByRole('textbox', { name: 'ID' });
  await userEvent.fill(input, ' ');
  await userEvent.tab(); // leaving the field hands over as well
  await expect.element(page.getByText('Must not be blank')).toBeVisible();
  await expect.element(page.getByText('Only letters')).toBeVisible();
  expect(changes).toEqual([]);
  await userEvent.click(input);
  await userEvent.keyboard('{Escape}');
  await expect.element(input).toHaveValue('Task');
  expect(document.querySelector('.text-input__validation-error')).toBeNull();
  await userEvent.fill(input, 'Order');
  await userEvent.keyboard('{Enter}{Tab}');
  expect(changes).toEqual(['Task', 'Order']);
  await userEvent.fill(input, 'Pay');
  commitFocusedInput(); // as a save does
  await userEvent.tab();
  expect(changes).toEqual(['Task', 'Order', 'Pay']);
});

test('a text with suggestions takes one of them or what is typed, and Escape gives the value back', async () => {
  const changes: unknown[] = [];
  const suggestions = Promise.resolve(['alpha', 'beta', { label: 'gamma', value: 'g', sublabel: 'third' }]);
  show(
    <PaneProperty
      type="text-with-suggestions"
      label="Topic"
      value="alpha"
      suggestions={suggestions}
      onChange={(option) => changes.push(option?.value)}
    />,
  );
  const input = page.getByRole('combobox', { name: 'Topic' });
  const getOptions = () =>
    [...document.querySelectorAll('[data-test-option-value]')].map((option) => option.getAttribute('data-test-option-value'));
  await userEvent.click(input);
  await expect.poll(getOptions).toEqual(['alpha', 'beta', 'g']);
  await userEvent.fill(input, 'ET');
  await expect.poll(getOptions).toEqual(['ET', 'beta']);
  await expect.element(page.getByText('Use "ET" ...')).toBeVisible();
  await userEvent.keyboard('{Escape}');
  await expect.element(input).toHaveValue('alpha');
  await userEvent.fill(input, 'third');
  await userEvent.keyboard('{ArrowDown}{Enter}');
  await expect.element(input).toHaveValue('g');
  expect(getComputedStyle(input.element()).opacity).toBe('1'); // the choice can be seen while the field keeps the focus
  await userEvent.fill(input, 'delta');
  await userEvent.keyboard('{Enter}');
  expect(changes).toEqual(['g', 'delta']);
});

test.each([
  { words: ['bp', 'dia'], marked: ['Bp', 'dia'] },
  { words: ['dia', 'bp'], marked: ['dia'] },
  { words: ['<b>', '('], marked: ['<b>'] },
])('the words $words mark $marked', async ({ words, marked }) => {
  const element = show(<p>{markWords('Bpmn diagram <b>', words, 'mark')}</p>);
  await expect.poll(() => element.textContent).toBe('Bpmn diagram <b>');
  expect([...element.querySelectorAll('.mark')].map((mark) => mark.textContent)).toEqual(marked);
});
