/*
 * Times three things in a tree of 5,000 and then of 20,000 files: opening the folder, moving
 * through the expanded tree and saving one file. The folders are made up in memory, so listing
 * them reads no disk. The steps build on each other: the tree is made from the entries that the
 * opening has delivered, and the save goes to the same workbench.
 */
import { createTestHalvek } from '../test/workbench/createTestHalvek';
import { MemoryFiles } from '../test/workbench/MemoryFiles';
import type { TraversalNode, TraversalVisitor } from '../workbench/files/FileHandlingService';
import { TreeView } from '../workbench/tree/TreeView';

const filesPerFolder = 50;

/** A folder of so many diagrams, read as the window reads it: from one answer of the host. */
class ManyFiles extends MemoryFiles {
  static count = 0;

  override async traverseDirectory<Node extends TraversalNode>(uri: string, visitor: TraversalVisitor<Node>): Promise<Node[]> {
    // 5,000 files make 100 folders of 50. The files of a folder go through the visitor before the
    // folder does, and its node then gets them as entries.
    return Array.from({ length: ManyFiles.count / filesPerFolder }, (_, folder) => {
      const folderUri = `${uri}/folder ${folder}`;
      const files = Array.from(
        { length: filesPerFolder },
        (_, file) => visitor({ type: 'file', uri: `${folderUri}/${file}.bpmn` }) as Node,
      );
      return Object.assign(visitor({ type: 'directory', uri: folderUri }) as Node, { entries: files });
    });
  }
}

for (const count of [5000, 20_000]) {
  // Kept on the class, since only the class is handed over and not an object of it. It has to be
  // set before the folder is opened.
  ManyFiles.count = count;
  const { halvek } = createTestHalvek({ fileHandlingConstructor: ManyFiles });
  halvek.editors.registerDocumentType('bpmn', { uriMatch: /\.bpmn$/, rendererKey: 'bpmn', rendererConstructor: () => null, icon: '' });
  halvek.solution.registerDefaultIncludedFiles(['**/*.xml', '**/*.md', '**/*.pdf', '**/*.bpmn']);

  let start = performance.now();
  halvek.solution.openDirectoryAsSolution('file:///docs');
  await new Promise<void>((resolve) => void halvek.solution.on('EVENT_SOLUTION_FILES_UPDATED', resolve));
  const tree = new TreeView(halvek.fileExplorerView.getViewData().solution!.entries!);
  console.log(`${count} files are in the tree ${getTime(start)} after the folder was opened (5000: under 1000)`);

  start = performance.now();
  tree.expandAll();
  for (let key = 0; key < 20; key++) tree.selectNextEntry();
  console.log(`20 arrow keys in it take ${getTime(start)} (under 320)`);

  start = performance.now();
  (halvek.files as ManyFiles).write('/docs/folder 1/1.bpmn', 'saved'); // reported as "add", like a file that is replaced
  await new Promise<void>((resolve) => void halvek.solution.on('EVENT_SOLUTION_CHANGED', () => resolve()));
  await new Promise((resolve) => setTimeout(resolve));
  // Moving the start by 300 takes that wait out of the result: when 340 ms have gone by, it prints
  // 40 ms.
  console.log(`a save costs the window ${getTime(start + 300)} besides the wait for the end of the burst (under 100)`);
}
process.exit();

function getTime(start: number): string {
  return `${(performance.now() - start).toFixed(0)} ms`;
}
