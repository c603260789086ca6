/*
 * Changes the lists of the canvas without touching the data passed in: the functions answer with
 * new data, as edit expects.
 */
import { type Entry, type ListName, newEntries, type PilotData } from './pilotData';

/** At the end of its list. */
export function addEntry<Name extends ListName>(data: PilotData, name: Name): PilotData {
  const list = data[name];
  // The fourth milestone gets '4'. Spread last below, it wins over the preset of a new entry.
  const number = name === 'milestones' ? { woche: String(list.length + 1) } : {};
  return { ...data, [name]: [...list, { id: getNewId(list), ...newEntries[name], ...number }] };
}

export function updateEntry<Name extends ListName>(data: PilotData, name: Name, entryId: string, change: Partial<Entry<Name>>): PilotData {
  return { ...data, [name]: data[name].map((entry) => (entry.id === entryId ? { ...entry, ...change } : entry)) };
}

/** The other milestones keep their numbers. */
export function removeEntry(data: PilotData, name: ListName, entryId: string): PilotData {
  return { ...data, [name]: (data[name] as { id: string }[]).filter(({ id }) => id !== entryId) };
}

export function moveMilestoneUp(data: PilotData, position: number): PilotData {
  // The first has nothing above it, and a position outside the list names no milestone.
  if (position <= 0 || position >= data.milestones.length) return data;
  const milestones = [...data.milestones];
  // The inner splice runs first: [A, B, C] with position 2 loses C, which then goes in at 1,
  // giving [A, C, B].
  milestones.splice(position - 1, 0, ...milestones.splice(position, 1));
  // Numbers all of them afresh, which also closes gaps left by removals.
  return { ...data, milestones: milestones.map((milestone, index) => ({ ...milestone, woche: String(index + 1) })) };
}

export function moveMilestoneDown(data: PilotData, position: number): PilotData {
  // The next one moves up instead. For the last one that position lies past the end, so nothing
  // changes.
  return moveMilestoneUp(data, position + 1);
}

/** The present time, or the next free number when two entries are added at once. */
function getNewId(list: { id: string }[]): string {
  let id = Date.now();
  while (list.some((entry) => entry.id === String(id))) id++;
  return String(id);
}
