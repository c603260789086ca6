/*
 * Opens a test window with four extensions loaded and puts the given texts under /w/ without
 * opening them in an editor. Editors are addressed by toUri(name), while files.texts is keyed by
 * the plain path, '/w/a.bpmn' for 'a.bpmn'.
 */
import * as bpmnDiff from '../../extensions/bpmn-diff';
import * as documentationEditor from '../../extensions/bpmn-documentation-editor';
import * as bpmnEditor from '../../extensions/bpmn-editor';
import * as std from '../../extensions/std';
import { openWindow } from '../frame/openWindow';

/** A window with these files, by their names. */
export async function openFiles(texts: Record<string, string>) {
  const { halvek, files } = await openWindow({
    load(workbench) {
      for (const extension of [std, bpmnEditor, bpmnDiff, documentationEditor]) extension.onLoad(workbench);
    },
  });
  const toUri = (name: string) => `file:///w/${name}`;
  for (const [name, text] of Object.entries(texts)) files.texts.set(`/w/${name}`, text);
  return { halvek, files, toUri };
}
