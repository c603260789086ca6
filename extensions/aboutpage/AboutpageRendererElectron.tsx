import './aboutPage.css';
import { useEffect, useState } from 'react';
import { EditorContent, EditorFrame } from '../../components/frame/EditorFrame';
import { ProductTitle } from '../../components/panes/ProductTitle';
import type { SystemInformation } from '../../contract/system';
import type { HostEnvironment } from '../../contract/windows';
import type { EditorRendererProps } from '../../workbench/editors/EditorDocument';
import { buildReport } from './buildReport';

const loading = 'Loading ...';
const unknownSystem: SystemInformation = {
  os: loading,
  cpu: loading,
  storage: loading,
  memory: loading,
  graphics: loading,
  docker: loading,
};

export function AboutpageRendererElectron({ quarrow }: EditorRendererProps) {
  const { commands, editors, env } = quarrow;
  const [system, setSystem] = useState(unknownSystem);
  useEffect(() => {
    void commands.executeCommand<Promise<SystemInformation>>('aboutpage.getSysteminformation').then(setSystem);
  }, [commands]);
  return (
    <EditorFrame>
      <EditorContent>
        <div className="about-page">
          <ProductTitle productName={env.productName} releaseChannelName={env.releaseChannelName} />
          <p>
            <strong>Version:</strong> {env.version}
          </p>
          <p>
            <button type="button" className="btn-link" onClick={() => editors.focusOrOpenEditorDocument('about:licenses', 'Licenses')}>
              Licenses of its packages, fonts and icons
            </button>
          </p>
          <p>You can provide the text below when reporting a problem to help us identify possible solutions.</p>
          <textarea
            className="about-page__textarea form-control"
            aria-label="Report"
            readOnly
            spellCheck={false}
            value={buildReport(quarrow, commands.executeCommand<HostEnvironment>('std.shell.getEnvironment.electron'), system)}
          />
        </div>
      </EditorContent>
    </EditorFrame>
  );
}
