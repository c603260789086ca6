import type { ReactElement } from 'react';
import { PaneProperty } from '../../../../components/forms/PaneProperty';
import type { Suggestion } from '../../../../components/forms/SuggestionsPaneProperty';

interface Props {
  label: string | ReactElement;
  value?: string;
  placeholder?: string;
  suggestions(): Promise<Suggestion[]>;
  onChange(text: string): void;
}

/** A text of the user's own, or one that the solution uses already. */
export function SuggestedText({ onChange, ...field }: Props) {
  return <PaneProperty type="text-with-suggestions" isClearable {...field} onChange={(option) => onChange(option?.value ?? '')} />;
}
