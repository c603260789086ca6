/*
 * Keeps the layout of the three areas in one mutable object: an area has groups, and a group has
 * an ordered list of panes and the index of the active one. Callers name a pane by its id, which
 * is searched for in all areas, or by its position. Changes to visibility, size, active pane,
 * collapsing or position emit an event once the state is changed; registering, adding panes and
 * restoring emit none. A group has to be registered before panes can be added to it or a stored
 * layout can reach it.
 */
import { AbstractEmitter } from '../../base/AbstractEmitter';
import type { PaneArea, PaneAreaId, PaneAreas, PaneGroup, PaneObject } from './PaneProvider';

export interface PaneEvents {
  /** Something other than a size changed. */
  EVENT_PANE_LAYOUT_UPDATED: [];
  EVENT_PANE_SIZE_UPDATED: [];
}

const defaultSizes: Record<PaneAreaId, number> = { left: 270, right: 270, bottom: 30 };

/** The pane areas around the editors: which are shown, how large, and with which panes. */
export class PaneManager extends AbstractEmitter<PaneEvents> {
  private readonly areas: PaneAreas = {
    left: { ...createArea(defaultSizes.left), visible: true }, // a new window starts with the first activity selected
    right: createArea(defaultSizes.right),
    bottom: createArea(defaultSizes.bottom),
  };

  getViewData(): PaneAreas {
    // The live object, not a copy: a holder sees later changes, and writing to it would bypass the
    // events.
    return this.areas;
  }

  setAreaVisibility(areaId: PaneAreaId, visible: boolean): void {
    this.getArea(areaId).visible = visible;
    this.emit('EVENT_PANE_LAYOUT_UPDATED');
  }

  /** Showing an area for a pane makes it the active pane of the only group that is shown there. */
  setAreaVisibilityByPaneId(paneId: string, visible: boolean): void {
    const { area, group, paneIndex } = this.getPlace(paneId);
    // Hiding leaves the groups and the active pane as they are, so the area comes back with the
    // same content.
    if (visible) {
      for (const other of area.paneGroups) other.visible = other === group;
      group.activePaneIndex = paneIndex;
    }
    area.visible = visible;
    this.emit('EVENT_PANE_LAYOUT_UPDATED');
  }

  toggleAreaByPaneId(paneId: string): void {
    const { area, group, paneIndex } = this.getPlace(paneId);
    // Counts as shown only when the pane itself is in view. With pane 0 active in a visible group,
    // toggling pane 2 switches to it and shows the area; toggling pane 2 again hides the area.
    const isShown = area.visible && group.visible && group.activePaneIndex === paneIndex;
    // Has to follow the comparison above, which would otherwise always find the pane active.
    group.activePaneIndex = paneIndex;
    area.visible = !isShown;
    this.emit('EVENT_PANE_LAYOUT_UPDATED');
  }

  getPlace(paneId: string): { area: PaneArea; group: PaneGroup; paneIndex: number } {
    const place = this.findPlace(paneId);
    if (!place) throw new Error(`Pane with id not found '${paneId}'.`);
    return place;
  }

  /**
   * Searches left, right, then bottom and takes the first match, so pane ids have to be unique
   * across all areas. Null lets callers ask whether a pane exists, where `getPlace` throws.
   */
  findPlace(paneId: string): { area: PaneArea; group: PaneGroup; paneIndex: number } | null {
    for (const area of Object.values(this.areas)) {
      for (const group of area.paneGroups) {
        const paneIndex = group.panes.findIndex(({ id }) => id === paneId);
        if (paneIndex >= 0) return { area, group, paneIndex };
      }
    }
    return null;
  }

  appendToGroup(areaId: PaneAreaId, groupId: string, panes: PaneObject[]): void {
    this.getGroupById(areaId, groupId).panes.push(...panes);
  }

  prependToGroup(areaId: PaneAreaId, groupId: string, panes: PaneObject[]): void {
    this.getGroupById(areaId, groupId).panes.unshift(...panes);
  }

  /** `offset` is 0 for the place before the named pane and 1 for the one after it. */
  insertInGroup(areaId: PaneAreaId, groupId: string, paneId: string, offset: 0 | 1, panes: PaneObject[]): void {
    const group = this.getGroupById(areaId, groupId);
    const index = group.panes.findIndex(({ id }) => id === paneId);
    // Without this check, -1 with offset 1 would become 0 and put the panes at the front
    // unnoticed.
    if (index < 0) throw new Error(`Pane with ID ${paneId} not found in PaneGroup ${groupId}`);
    // With b at index 1 of [a, b, c], offset 0 gives [a, new, b, c] and offset 1 gives [a, b, new,
    // c].
    group.panes.splice(index + offset, 0, ...panes);
  }

  registerGroup(areaId: PaneAreaId, groupId: string, panes: PaneObject[]): void {
    if (!(areaId in this.areas)) throw new Error(`PaneArea with id not found '${areaId}'.`);
    const { paneGroups } = this.areas[areaId];
    // The first group of an area is the visible one, later ones start hidden. The list is copied
    // so that moving panes doesn't change the caller's array; the pane objects are shared.
    paneGroups.push({ groupId, visible: paneGroups.length === 0, panes: [...panes], activePaneIndex: 0 });
  }

  updateAreaSize(areaId: PaneAreaId, size: number): void {
    if (!(areaId in this.areas)) throw new Error(`PaneArea with ID not found '${areaId}'.`);
    this.areas[areaId].sizeInPixels = size;
    this.emit('EVENT_PANE_SIZE_UPDATED');
  }

  setActivePane(areaId: PaneAreaId, groupIndex: number, paneIndex: number): void {
    setActivePaneIndex(this.getGroupByIndex(areaId, groupIndex), paneIndex);
    this.emit('EVENT_PANE_LAYOUT_UPDATED');
  }

  setPaneCollapsed(paneId: string, collapsed: boolean): void {
    const place = this.findPlace(paneId);
    if (!place) throw new Error(`Could not find PaneObject with id: ${paneId}`);
    place.group.panes[place.paneIndex]!.collapsed = collapsed;
    this.emit('EVENT_PANE_LAYOUT_UPDATED');
  }

  /** Within one group the destination counts without the moved pane. */
  movePane(
    areaId: PaneAreaId,
    groupIndex: number,
    paneIndex: number,
    destinationAreaId: PaneAreaId,
    destinationGroupIndex: number,
    destinationIndex: number,
  ): void {
    const source = this.getGroupByIndex(areaId, groupIndex);
    const destination = this.getGroupByIndex(destinationAreaId, destinationGroupIndex);
    const pane = source.panes[paneIndex];
    if (!pane) throw new Error(`origIndex out of bounds: ${paneIndex}`);
    // Negated as a whole so that NaN is refused too. All checks come before the first splice, so a
    // refused move leaves both groups untouched.
    if (!(destinationIndex >= 0 && destinationIndex <= destination.panes.length)) {
      throw new Error(`destIndex out of bounds: ${destinationIndex}`);
    }
    // Removing comes first, hence the way of counting within one group: moving index 0 of [a, b,
    // c] to 2 leaves [b, c] and then gives [b, c, a].
    source.panes.splice(paneIndex, 1);
    destination.panes.splice(destinationIndex, 0, pane);
    destination.activePaneIndex = destinationIndex;
    this.emit('EVENT_PANE_LAYOUT_UPDATED');
  }

  reset(): void {
    for (const [areaId, area] of Object.entries(this.areas)) {
      // Only visibility and size are set back; groups, the order of panes and their collapsed
      // state stay.
      area.visible = false;
      area.sizeInPixels = defaultSizes[areaId as PaneAreaId];
    }
    this.emit('EVENT_PANE_LAYOUT_UPDATED');
  }

  /**
   * Takes over what the user arranged among the registered groups and panes. The activity bar selects the group and pane of the left
   * area itself.
   */
  restore(stored: PaneAreas): void {
    // Goes through the registered groups, not the stored ones: a stored group that nobody
    // registered is ignored, and a registered one that wasn't stored keeps its state. The order of
    // panes isn't taken over.
    for (const [areaId, area] of Object.entries(this.areas)) {
      const storedArea = stored[areaId as PaneAreaId];
      area.visible = storedArea.visible;
      area.sizeInPixels = storedArea.sizeInPixels;
      for (const group of area.paneGroups) {
        const storedGroup = storedArea.paneGroups.find(({ groupId }) => groupId === group.groupId);
        if (!storedGroup) continue;
        // The side areas get back which panes were collapsed, the bottom area which pane was
        // active. An empty group is skipped there because no index would be valid in it.
        if (area !== this.areas.bottom) restoreCollapsedPanes(group, storedGroup);
        else if (group.panes.length > 0) restoreActivePane(group, storedGroup);
      }
    }
  }

  private getArea(areaId: PaneAreaId): PaneArea {
    if (!(areaId in this.areas)) throw new Error(`Unknown paneArea identifier: ${areaId}`);
    return this.areas[areaId];
  }

  private getGroupByIndex(areaId: PaneAreaId, groupIndex: number): PaneGroup {
    const group = this.getArea(areaId).paneGroups[groupIndex];
    if (!group) throw new Error(`There is no PaneGroup ${groupIndex} in area '${areaId}'.`);
    return group;
  }

  private getGroupById(areaId: PaneAreaId, groupId: string): PaneGroup {
    const group = this.getArea(areaId).paneGroups.find((group) => group.groupId === groupId);
    if (group) return group;
    const otherAreas: PaneAreaId[] = ['left', 'bottom', 'right'];
    // Searched only for the error text, to tell a wrong area from a group that isn't registered at
    // all.
    const otherArea = otherAreas.find((id) => this.areas[id].paneGroups.some((group) => group.groupId === groupId));
    const reason = otherArea ? `found in '${otherArea}' instead` : 'or any other area';
    throw new Error(`PaneGroup with id '${groupId}' not found in area '${areaId}' (${reason}).`);
  }
}

function createArea(sizeInPixels: number): PaneArea {
  return { visible: false, sizeInPixels, paneGroups: [] };
}

function setActivePaneIndex(group: PaneGroup, paneIndex: number): void {
  if (!group.panes[paneIndex]) throw new Error(`activePaneIndex out of bounds: ${paneIndex}`);
  group.activePaneIndex = paneIndex;
}

/**
 * Fewer panes may be registered than when the layout was stored: index 3 in a group of two throws.
 * That is logged, the group keeps its index, and restoring goes on with the next group.
 */
function restoreActivePane(group: PaneGroup, stored: PaneGroup): void {
  try {
    setActivePaneIndex(group, stored.activePaneIndex);
  } catch (error) {
    console.error('Error while restoring panes: ', error);
  }
}

function restoreCollapsedPanes(group: PaneGroup, stored: PaneGroup): void {
  for (const pane of group.panes) {
    // Matched by id, so a different order does no harm; a pane that wasn't stored keeps its own
    // state.
    pane.collapsed = stored.panes.find(({ id }) => id === pane.id)?.collapsed ?? pane.collapsed;
  }
}
