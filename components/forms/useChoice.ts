import { useState } from 'react';

type Choice = { value: string } | readonly { value: string }[] | null | undefined;

const getText = (choice: Choice) => JSON.stringify([choice ?? []].flat().map(({ value }) => value));

/** What the user chose last, until the owner's value becomes another one. */
export function useChoice<Option extends Choice>(
  ownerValue: Option,
  onReplaced?: (ownerValue: Option) => void,
): [Option, (choice: Option) => void] {
  const [chosen, setChosen] = useState(ownerValue);
  const [ownerText, setOwnerText] = useState(() => getText(ownerValue));
  if (getText(ownerValue) === ownerText) return [chosen, setChosen];
  setOwnerText(getText(ownerValue));
  if (getText(ownerValue) === getText(chosen)) return [chosen, setChosen]; // the owner took the choice over
  setChosen(() => ownerValue);
  onReplaced?.(ownerValue);
  return [ownerValue, setChosen];
}
