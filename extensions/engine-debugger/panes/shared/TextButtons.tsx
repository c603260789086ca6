/*
 * Gives a text its Copy button and its button for a separate tab. Copying writes the content to
 * the clipboard.
 */
import { OpenInNewTabButton } from '../../../../components/panes/OpenInNewTabButton';
import type { OpenableText } from './openableTexts';
import type { PaneContext } from './PaneForm';

interface Props extends Pick<PaneContext, 'editorDocument' | 'quarrow'> {
  text: OpenableText;
}

/**
 * Separates the content from the description of the tab: the open button gets the latter and the
 * parent document's URI, not the text.
 */
export function TextButtons({ quarrow, editorDocument, text: { text, ...tab } }: Props) {
  return (
    <>
      <button type="button" className="btn btn-sm" onClick={() => void navigator.clipboard.writeText(text)}>
        Copy
      </button>
      <OpenInNewTabButton
        quarrow={quarrow}
        type={tab.type}
        parentUri={editorDocument.uri}
        fragmentId={tab.fragmentId}
        additionalData={tab.additionalData}
        dataTest={tab.dataTest}
      />
    </>
  );
}
