import { isFragmentUri } from '../../base/fragmentUris';
import type { Halvek } from '../../workbench/Halvek';
import { OpenInNewTabButton } from './OpenInNewTabButton';

/** The tab that a text can get: its address says which text it is. */
export interface TextTab {
  /** The kind of the tab. */
  type: string;
  fragmentId: string;
  additionalData: Record<string, string>;
  /** Marks the button that opens the tab. */
  dataTest?: string;
}

interface Props {
  quarrow: Halvek;
  parentUri: string;
  text: string;
  tab?: TextTab;
}

/** Copy a text, or open it in a tab of its own, unless it stands in one already. */
export function TextButtons({ quarrow, parentUri, text, tab }: Props) {
  return (
    <>
      <button type="button" className="btn btn-sm" onClick={() => void navigator.clipboard.writeText(text)}>
        Copy
      </button>
      {tab && !isFragmentUri(parentUri) && <OpenInNewTabButton quarrow={quarrow} parentUri={parentUri} {...tab} />}
    </>
  );
}
