import { OpenInNewTabButton } from '../../../../components/panes/OpenInNewTabButton';
import type { Halvek } from '../../../../workbench/Halvek';

/** A text that can be copied and opened in a tab of its own. */
export interface OpenableText {
  text: string;
  language: 'javascript' | 'json';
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
  text: Omit<OpenableText, 'language'>;
}

export function TextButtons({ quarrow, parentUri, text: { text, ...tab } }: Props) {
  return (
    <>
      <button type="button" className="btn btn-sm" onClick={() => void navigator.clipboard.writeText(text)}>
        Copy
      </button>
      <OpenInNewTabButton
        quarrow={quarrow}
        type={tab.type}
        parentUri={parentUri}
        fragmentId={tab.fragmentId}
        additionalData={tab.additionalData}
        dataTest={tab.dataTest}
      />
    </>
  );
}
