/*
 * Builds the sample trees of a gallery: test results, search results, connections, a file tree and
 * a list with checkboxes. Small factory functions turn labels and URIs into entries, and constants
 * assemble these into trees while the module loads. The factories are hoisted declarations and may
 * stand below their callers, but the constants must keep their order, since each reads those above
 * it. Some trees share entry objects or derive from one another, so a change to one sample can
 * show in another. The exported list at the end gives every tree its title and, in most cases, an
 * explanation.
 */
import type { TreeBadge, TreeEntry } from '../../../workbench/tree/TreeEntry';
import type { ExampleData } from './Examples';

export interface TreeExampleData {
  entries: TreeEntry[];
}

const red = { labelColor: 'red', badgeColor: 'red' };
const green = { labelColor: 'green', badgeColor: 'green' };

/**
 * This and letters are arrow functions held in constants, so they must stay above the trees that
 * call them during module loading.
 */
const count = (number: number): TreeBadge => ({ type: 'number', number });
const letters = (character: string): TreeBadge => ({ type: 'character', character });

/**
 * The counts are written by hand and have to add up: the two red tests carry 2 and 5, so their
 * group and the section both show 7. Properties placed after a spread override what the factory
 * returned, which is how single entries get their colors and badges.
 */
const testResults: TreeEntry[] = [
  {
    type: 'section',
    label: 'Integration Tests',
    expanded: true,
    styles: red,
    badges: [count(7)],
    entries: [
      {
        ...createTestGroup('Order Process', [
          { ...createTest('rejects an order without items'), styles: red, badges: [count(2)] },
          { ...createTest('asks for a second signature above 5.000 €'), styles: red, badges: [count(5)] },
          { ...createTest('reserves the items'), styles: green },
          { ...createTest('sends the invoice'), styles: green },
          { ...createTest('ends after the last parcel'), styles: green },
        ]),
        expanded: true,
        styles: red,
        badges: [count(7)],
      },
      { ...createTestGroup('Invoice Process', []), expanded: false, styles: green },
      { ...createTestGroup('Return Process', []), expanded: false, styles: green },
    ],
  },
  {
    type: 'section',
    label: 'Unit Tests',
    expanded: false,
    entries: [
      {
        type: 'search_result',
        label: 'Prices',
        expanded: true,
        entries: ['adds the tax', 'rounds to cents', 'takes off a discount', 'knows free items', 'refuses negative amounts'].map(
          createTest,
        ),
      },
    ],
  },
];

function createTestGroup(label: string, entries: TreeEntry[]): TreeEntry {
  return { type: 'search_result', label, labelIcon: 'fad fa-flask-potion colorize--test-icon', entries };
}

/**
 * Passed directly to map for the unit tests, which also hands over the index and the array. Both
 * are ignored now, but a second parameter added here would receive the index.
 */
function createTest(label: string): TreeEntry {
  return {
    type: 'search_result',
    label,
    labelIcon: 'fad fa-vial colorize--test-icon',
    menuId: 'mock/contributor-labs/treeview',
    metadata: { itemLabel: label },
  };
}

const orderUri = 'mock:///processes/Order.bpmn';
const invoiceUri = 'mock:///processes/Invoice.bpmn';
/**
 * The URIs are repeated in each result's metadata, so a result can be traced to its file without
 * its parent entry.
 */
const searchResults: TreeEntry[] = [
  {
    type: 'file',
    label: orderUri,
    labelIcon: 'std/tree/file',
    expanded: true,
    entries: [
      createResult(orderUri, 'Participant', 'Order Service'),
      createResult(orderUri, 'Lane', 'Order Desk'),
      createResult(orderUri, 'StartEvent', 'Order received'),
      createResult(orderUri, 'Task', 'Read Order'),
      createResult(orderUri, 'UserTask', 'Check Order'),
      createResult(orderUri, 'ExclusiveGateway', 'Order complete?'),
      createResult(orderUri, 'ServiceTask', 'Store Order', [
        { $type: 'camunda:Properties', values: [{ name: 'module', value: 'orders' }] },
      ]),
      createResult(orderUri, 'SendTask', 'Confirm Order'),
      createResult(orderUri, 'CallActivity', 'Ship Order'),
      createResult(orderUri, 'EndEvent', 'Order finished'),
    ],
  },
  { type: 'file', label: invoiceUri, expanded: true, entries: [createResult(invoiceUri, 'Task', 'Find Order')] },
];

/**
 * The id joins the element type with _1, for example UserTask_1. It is unique within a file only
 * while each type occurs once there; Task_1 exists in both files, and the URI tells them apart.
 * When extensionElements is omitted, spreading undefined adds nothing, so the key is absent from
 * the metadata instead of being present with an undefined value.
 */
function createResult(uri: string, elementType: string, name: string, extensionElements?: object[]): TreeEntry {
  const type = `bpmn:${elementType}`;
  return {
    type: 'search_result',
    subtype: type,
    label: name,
    labelHighlight: 'Order',
    sublabel: elementType,
    sublabelHighlight: 'Order',
    metadata: { id: `${elementType}_1`, type, name, uri, ...(extensionElements && { extensionElements }) },
  };
}

/**
 * The order matters: the checkbox list below is derived from this array and treats the entry at
 * index 0 differently.
 */
const connections: TreeEntry[] = [
  {
    ...createConnection('https://staging.example.org', 'fad fa-clouds', 'red'),
    actionIcon: 'fad fa-spinner fa-pulse',
    badges: [letters('ERR')],
  },
  {
    ...createConnection('https://orders.example.org', 'fad fa-clouds', 'orange'),
    actionIcon: 'contributor-labs/tree/stack-example',
    badges: [count(1), letters('D')],
  },
  { ...createConnection('http://localhost:8000', 'fad fa-server', 'green'), badges: [count(5)] },
];

/**
 * One color is used for both label and badges, and the URI is both the label and the metadata.
 */
function createConnection(uri: string, labelIcon: string, color: string): TreeEntry {
  return { type: 'file', label: uri, labelIcon, metadata: { uri }, styles: { labelColor: color, badgeColor: color } };
}

/**
 * Makes new entries without the action icon, which is pulled out into _ and dropped, and puts a
 * checkbox in its place. The first entry gets a bolt icon ahead of its badges, so ERR becomes
 * bolt, ERR; the others keep theirs, such as 1, D. The copies are shallow: metadata and styles are
 * still the objects held by connections.
 */
const checkboxes = connections.map(
  ({ actionIcon: _, badges = [], ...entry }, index): TreeEntry => ({
    ...entry,
    actionInput: 'checkbox',
    badges: index === 0 ? [{ type: 'icon', icon: 'fas fa-bolt' }, ...badges] : badges,
  }),
);

const base = 'file:///home/ann/processes';
/**
 * Folders hold just a label, while files carry full URIs. The nesting therefore has to be repeated
 * by hand in the paths: the files in spring are created under archive/2023/spring.
 */
const folderTree: TreeEntry[] = [
  createFolder('archive', false, [
    createFolder('2023', true, [
      createFolder('spring', false, [...createFiles(`${base}/archive/2023/spring`, 'Audit', 'Budget', 'Hiring', 'Travel')]),
      createFile(`${base}/archive/2023/notes.md`),
    ]),
    ...createFiles(`${base}/archive`, 'Complaint', 'Payment', 'Purchase'),
  ]),
  ...createFiles(base, 'Delivery', 'Invoice', 'Order', 'Return', 'Stock'),
];
const processes = createFolder('MyProcesses', true, folderTree);
/**
 * The spread comes first so that the folder keeps its type, icon and children and gains a subtype.
 */
const properties: TreeEntry = {
  ...createFolder('Properties', true, [
    { type: 'entry', subtype: 'deploy_targets', label: 'Deployment Targets', labelIcon: 'std/tree/deploy-targets' },
    { type: 'entry', subtype: 'properties', label: 'Project Settings', labelIcon: 'std/tree/properties' },
    { type: 'entry', subtype: 'settings', label: 'User Settings', labelIcon: 'std/tree/settings' },
  ]),
  subtype: 'properties',
};

/**
 * The braces in the icon name are literal text in an ordinary string, passed on as they are.
 */
function createFolder(label: string, expanded: boolean, entries: TreeEntry[]): TreeEntry {
  return { type: 'directory', label, labelIcon: 'std/tree/folder-{closed:open}', expanded, entries };
}

function createFiles(directoryUri: string, ...names: string[]): TreeEntry[] {
  return names.map((name) => createFile(`${directoryUri}/${name}.bpmn`));
}

function createFile(uri: string): TreeEntry {
  return { type: 'file', label: uri.slice(uri.lastIndexOf('/') + 1), labelIcon: 'std/tree/file', metadata: { uri } };
}

function createProject(label: string, expanded: boolean, entries: TreeEntry[]): TreeEntry {
  return { type: 'project', label, labelIcon: 'std/tree/project-{closed:open}', expanded, entries };
}

/**
 * The same folderTree, processes and properties objects appear in several places here. Writing to
 * one of them, for instance to its expanded flag, would change every place where it occurs.
 */
const fileTree: TreeEntry[] = [
  { type: 'section', subtype: 'directory', label: '~/processes', expanded: true, entries: folderTree },
  { type: 'section', subtype: 'project', label: 'Order Management', expanded: true, entries: [properties, processes] },
  {
    type: 'section',
    subtype: 'solution',
    label: 'Web Shop',
    expanded: true,
    entries: [
      createProject('Sales', true, [properties, processes]),
      createProject('Warehouse', false, [processes]),
      createProject('Accounting', false, [processes]),
    ],
  },
];

/**
 * Must stay below the trees, because their constants are read as soon as this array is built.
 */
export const treeExamples: ExampleData<TreeExampleData>[] = [
  { title: 'Use-Case: For test results', content: ['test'], data: { entries: testResults } },
  {
    title: 'Use-Case: For search results',
    content: [
      "Trees don't have to be deeply nested structures: You can also use them to display search results inside each file and highlight parts of the label.",
    ],
    data: { entries: searchResults },
  },
  {
    title: 'Use-Case: For lists with action icons and badges',
    content: [
      'Action icons are shown to the left of the label icon. The most common one is the twistie that expands and collapses folders.',
      'Badges annotate entries on the right side.',
      'Several badges are shown separated by commas, icon badges included.',
    ],
    data: { entries: connections },
  },
  { title: 'Use-Case: For file trees', data: { entries: fileTree } },
  {
    title: 'Experimental: As a list, with action inputs',
    content: ['We can also display checkboxes in front of entries to make them selectable.'],
    data: { entries: checkboxes },
  },
];
