import type { Halvek } from '../../workbench/Halvek';

const everywhere = { 'mod-n': 'bpmn.editor.newBpmnDocument' };

/** While the focus is in the editor, and no menu above the drawing needs the keys. */
const inEditor = {
  'mod-c': 'bpmn.editor.copySelectedElements',
  'mod-v': 'bpmn.editor.pasteElements',
  left: 'bpmn.editor.moveSelectedElementsLeft',
  right: 'bpmn.editor.moveSelectedElementsRight',
  up: 'bpmn.editor.moveSelectedElementsUp',
  down: 'bpmn.editor.moveSelectedElementsDown',
  'shift-left': 'bpmn.editor.moveSelectedElementsLeftAccelerated',
  'shift-right': 'bpmn.editor.moveSelectedElementsRightAccelerated',
  'shift-up': 'bpmn.editor.moveSelectedElementsUpAccelerated',
  'shift-down': 'bpmn.editor.moveSelectedElementsDownAccelerated',
};

/** While the focus is on the drawing itself or a button beside it: texts and lists above it have these keys for themselves. */
const onCanvas = {
  'mod-a': 'bpmn.editor.selectAllElements',
  'mod-d': 'bpmn.editor.duplicateSelectedElements',
  'mod-shift-z': 'std.editor.redoInFocusedEditorDocument', // besides "mod-y"
  'mod-x': 'bpmn.editor.cutSelectedElements',
  'mod-+': 'bpmn.editor.zoomIn',
  'mod-=': 'bpmn.editor.zoomIn', // the same key on an English keyboard
  'mod--': 'bpmn.editor.zoomOut',
  'mod-0': 'std.editor.zoomToActualSize',
  c: 'bpmn.editor.useConnectTool',
  e: 'bpmn.editor.editLabel',
  h: 'bpmn.editor.useHandTool',
  l: 'bpmn.editor.useLassoTool',
  r: 'bpmn.editor.replaceElement',
  s: 'bpmn.editor.useSpaceTool',
};

export function registerKeys({ env, keybindings }: Halvek): void {
  keybindings.registerKeyBindings({
    client: '*',
    os: '*',
    bindings: {
      body: everywhere,
      '.kbm-editor[data-editor-document-type=bpmn]:not(:has(.djs-popup))': {
        ...inEditor,
        [env.isMac ? 'backspace' : 'delete']: 'bpmn.editor.deleteSelectedElements',
      },
      '.kbm-editor[data-editor-document-type=bpmn] :is(.djs-container svg, .djs-context-pad, .djs-palette, .djs-minimap, .editor-toolbar, .editor__document:focus)':
        onCanvas,
    },
  });
}
