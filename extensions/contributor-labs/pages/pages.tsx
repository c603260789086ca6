/*
 * Ties the ends of labs addresses to the components that draw them. Pages with nothing but a title
 * and examples are made by createExamplesPage, while the others are components of their own. The
 * map is filled when the module loads, before execution reaches the functions below it; that works
 * because function declarations are hoisted, and would fail if they became const arrows.
 */
import type { ComponentType } from 'react';
import { type ExampleData, type ExampleKind, Examples } from '../examples/Examples';
import { markupKind, quickJumpKind, treeKind } from '../examples/kinds';
import { markupExamples } from '../examples/markup';
import { quickJumpExamples } from '../examples/quickJumps';
import { treeExamples } from '../examples/trees';
import { ContextMenuPage } from './ContextMenuPage';
import { DialogsPage } from './DialogsPage';
import { EditorResponsivenessPage } from './EditorResponsivenessPage';
import { ErrorsPage } from './ErrorsPage';
import { NotificationsPage } from './NotificationsPage';
import { Page, type PageProps } from './Page';

/** By the ends of their addresses. */
export const pages = new Map<string, ComponentType<PageProps>>([
  ['home', HomePage],
  ['notifications', NotificationsPage],
  ['dialogs', DialogsPage],
  ['treeview', createExamplesPage('Treeview Examples', treeKind, treeExamples)],
  ['quickjump', createExamplesPage('Quickjump Examples', quickJumpKind, quickJumpExamples)],
  ['contextmenu', ContextMenuPage],
  ['errors', ErrorsPage],
  ['property_panel', createExamplesPage('TODO: Implement design system', markupKind, markupExamples)],
  ['responsiveness', EditorResponsivenessPage],
  ['responsiveness2', EditorResponsivenessPage],
]);

/**
 * Each call returns a new component type. Call it at module level, as the map does: a call during
 * rendering would make React unmount the page and lose its state every time.
 */
function createExamplesPage<Data>(title: string, kind: ExampleKind<Data>, examples: ExampleData<Data>[]): ComponentType<PageProps> {
  return (props) => (
    <Page title={title}>
      <Examples {...props} kind={kind} examples={examples} />
    </Page>
  );
}

function HomePage({ quarrow }: PageProps) {
  const Icon = quarrow.icons.getComponent();
  return (
    <Page title="Contributor Labs">
      <p>Use the links above to jump to the examples.</p>
      <div className="labs-page__picture">
        <Icon id="contributor-labs/hero" />
      </div>
    </Page>
  );
}
