/*
 * Compares the owner's values by text, so a new object with the same `value` does not undo the
 * choice.
 */
import { useState } from 'react';

type Choice = { value: string } | readonly { value: string }[] | null | undefined;

/**
 * { value: 'a' } and [{ value: 'a' }] both give '["a"]', null gives '[]'; labels do not count.
 */
const getText = (choice: Choice) => JSON.stringify([choice ?? []].flat().map(({ value }) => value));

/** What the user chose last, until the owner's value becomes another one. */
export function useChoice<Option extends Choice>(ownerValue: Option): [Option, (choice: Option) => void] {
  const ownerText = getText(ownerValue);
  const [state, setState] = useState({ chosen: ownerValue, ownerText });
  const isCurrent = state.ownerText === ownerText;
  if (!isCurrent) setState({ chosen: ownerValue, ownerText });
  return [isCurrent ? state.chosen : ownerValue, (chosen) => setState({ chosen, ownerText })];
}
