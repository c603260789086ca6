import type { ReactNode } from 'react';

/** Marks every place where the phrase stands, in capitals or not. Whatever the text holds is shown as text. */
export function markPhrase(text: string, phrase: string | undefined, className: string): ReactNode {
  if (!phrase) return text;
  return mark(text, [...text.matchAll(toPattern(phrase))], className);
}

/** Marks the words in the order in which they are given; one that only stands further in front stays unmarked. */
export function markWords(text: string, words: string[] | undefined, className: string): ReactNode {
  const matches: RegExpExecArray[] = [];
  let position = 0;
  for (const word of words ?? []) {
    const pattern = toPattern(word);
    pattern.lastIndex = position;
    const match = pattern.exec(text);
    if (!match) continue;
    matches.push(match);
    position = pattern.lastIndex;
  }
  return mark(text, matches, className);
}

const toPattern = (phrase: string) => new RegExp(phrase.replaceAll(/[\\^$.*+?()[\]{}|]/g, '\\$&'), 'gi');

function mark(text: string, matches: RegExpExecArray[], className: string): ReactNode {
  if (matches.length === 0) return text;
  let position = 0;
  const parts: ReactNode[] = [];
  for (const { index, 0: found } of matches) {
    parts.push(
      text.slice(position, index),
      <mark key={index} className={className}>
        {found}
      </mark>,
    );
    position = index + found.length;
  }
  return [...parts, text.slice(position)];
}
