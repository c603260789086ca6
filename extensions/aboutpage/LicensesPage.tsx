/*
 * Fetches the text of /licenses.txt after mounting and shows it preformatted in an editor frame;
 * until it arrives, the page reads "Loading ...".
 */
import { useEffect, useState } from 'react';
import { EditorContent, EditorFrame } from '../../components/frame/EditorFrame';

/** The notices that the build has gathered. */
export function LicensesPage() {
  const [text, setText] = useState('Loading ...');
  useEffect(() => {
    void fetch('/licenses.txt')
      .then((response) => response.text())
      .then(setText);
  }, []);
  return (
    <EditorFrame>
      <EditorContent>
        <pre className="licenses-page">{text}</pre>
      </EditorContent>
    </EditorFrame>
  );
}
