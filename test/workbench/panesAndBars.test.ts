/*
 * Covers the panes around the editor and the bars that control them. The load function registers
 * pane groups and matching activity bar items during initialize; the tests then toggle, move and
 * resize, and read the outcome from the view data. A restart is imitated by a second window that
 * gets the same storage slots and the same load function. Fake timers stand for the passing of
 * frames and for delayed work.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { BarItem } from '../../workbench/bars/BarItem';
import type { Halvek } from '../../workbench/Halvek';
import type { PaneObject } from '../../workbench/panes/PaneProvider';
import { createTestHalvek } from './createTestHalvek';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const pane = (id: string): PaneObject => ({ id, providerId: `pane-providers/${id}`, collapsed: false });

/**
 * Activities and panes are linked by id: toggling 'activities/search' shows the group that holds
 * the pane of that id, so both registrations must use the same string.
 */
async function load({ panes, activityBar }: Halvek): Promise<void> {
  panes.registerPaneGroup('left', 'explorer', [pane('activities/open-editors'), pane('activities/explorer')]);
  panes.registerPaneGroup('left', 'search', [pane('activities/search')]);
  panes.registerPaneGroup('bottom', 'inspectors', [pane('notifications'), pane('performance')]);
  for (const id of ['activities/explorer', 'activities/search']) {
    activityBar.registerActivityBarItem('top', id, () => [{ type: 'button', id, command: 'std.workbench.toggleActivity' }]);
  }
}

/**
 * A group can be marked visible while its whole area is hidden, so the area is checked first and a
 * hidden one yields an empty list.
 */
const getShownLeftPanes = ({ panes }: Halvek) => {
  const { visible, paneGroups } = panes.getViewData().left;
  return visible ? paneGroups.filter((group) => group.visible).map(({ groupId }) => groupId) : [];
};

test('a window starts again with its panes as they were left', async () => {
  const { halvek, slots } = createTestHalvek();
  await halvek.initialize(load);
  expect(getShownLeftPanes(halvek)).toEqual(['explorer']);
  halvek.activityBar.toggleActivity('activities/search');
  halvek.panes.updatePaneAreaSize('left', 333);
  // The explorer group is hidden at this point, since search was toggled before; its state must be
  // kept nevertheless.
  halvek.panes.setPaneCollapsed('activities/explorer', true);
  halvek.panes.setActivePane('bottom', 0, 1);
  halvek.panes.showPaneArea('bottom');
  // Lets all waiting timers finish before the second window reads the slots.
  vi.runAllTimers();

  const { halvek: next } = createTestHalvek({ slots });
  await next.initialize(load);
  const { left, bottom } = next.panes.getViewData();
  expect(getShownLeftPanes(next)).toEqual(['search']);
  expect([left.sizeInPixels, left.paneGroups[0]!.panes[1]!.collapsed]).toEqual([333, true]);
  expect([bottom.visible, bottom.paneGroups[0]!.activePaneIndex]).toEqual([true, 1]);
  // The last toggled activity is remembered across the restart too. It is search, which is
  // showing, so toggling it hides the area.
  next.activityBar.toggleLastToggledActivity();
  expect(getShownLeftPanes(next)).toEqual([]);
});

test('the selected activity alone shows its pane, and a click on it hides the area', async () => {
  const { halvek } = createTestHalvek();
  await halvek.initialize(load);
  const { activityBar } = halvek;
  // An item hidden by the user still appears while its activity is the selected one, as the first
  // expectation below shows.
  activityBar.setActivityBarItemVisibility('activities/search', false);
  const toggle = (id: string) => {
    activityBar.toggleActivity(id);
    const items = activityBar.getViewData().items.top;
    // The flags follow the order of registration, explorer first and search second.
    return [getShownLeftPanes(halvek), items.map(({ active, visible }) => active && visible)];
  };
  expect(toggle('activities/search')).toEqual([['search'], [false, true]]);
  expect(toggle('activities/explorer')).toEqual([['explorer'], [true, false]]);
  // Explorer is already selected, so this second toggle closes the area and leaves no item active.
  expect(toggle('activities/explorer')).toEqual([[], [false, false]]);
});

test('however much changes within a frame, the bars are built once and drawn only for something new', async () => {
  const { halvek } = createTestHalvek();
  const build = vi.fn((): BarItem[] => [{ type: 'button', id: 'save', tooltip: 'Save', command: 'test.save' }]);
  const onUpdated = vi.fn();
  let hasChanges = false;
  halvek.commands.register(
    'test.save',
    () => {},
    () => hasChanges,
  );
  halvek.menuBar.registerMenuBarItem('left', build);
  halvek.menuBar.on('EVENT_MENU_BAR_UPDATED', onUpdated);
  // A hundred changes fall into one frame of 16 ms and must lead to a single build.
  for (let value = 0; value < 100; value++) halvek.settings.set('some.setting', value);
  vi.advanceTimersByTime(16);
  expect(build).toHaveBeenCalledOnce();
  onUpdated.mockClear(); // the button is new
  // Changes a setting, lets one frame pass and returns the number of update events since the last
  // mockClear.
  const change = (value: string) => {
    halvek.settings.set('some.setting', value);
    vi.advanceTimersByTime(16);
    return onUpdated.mock.calls.length;
  };
  // The setting changed, but the bar looks the same as before, so no event is sent.
  expect(change('a')).toBe(0);
  // The command's enabled check now answers true, which makes the next result differ from the last
  // one.
  hasChanges = true;
  expect(change('b')).toBe(1); // the button can be pressed now
});

test('a pane is moved, and a group that lies elsewhere is named', () => {
  const { panes } = createTestHalvek().halvek;
  panes.registerPaneGroup('left', 'explorer', ['a', 'b', 'c'].map(pane));
  // Moves the pane at index 0 to index 2: a, b, c becomes b, c, a. The active index is 2
  // afterwards and so points to the moved pane.
  panes.movePane('left', 0, 0, 'left', 0, 2);
  const [group] = panes.getViewData().left.paneGroups;
  expect([group!.panes.map(({ id }) => id), group!.activePaneIndex]).toEqual([['b', 'c', 'a'], 2]);
  expect(() => panes.appendToPaneGroup('right', 'explorer', [])).toThrow(
    "PaneGroup with id 'explorer' not found in area 'right' (found in 'left' instead).",
  );
});
