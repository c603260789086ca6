import { useState } from 'react';

/** What the user has made of the owner's text. The owner is slower than the user, but what it comes back with holds. */
export function useNewestText(ownersText: string): [text: string, setText: (text: string) => void] {
  const [text, setText] = useState(ownersText);
  const [seenText, setSeenText] = useState(ownersText);
  if (ownersText !== seenText) {
    setSeenText(ownersText);
    setText(ownersText);
  }
  return [text, setText];
}
