/*
 * Checks the functions that turn canvas data into recommendations, Markdown, CSV and print HTML,
 * without a page or an editor. The data starts from the defaults of each canvas and is changed by
 * the same pure functions an edit would use, and the results are compared as text. Many patterns
 * are anchored at the start or end, so that a missing section or an extra line is noticed.
 */
import { expect, test } from 'vitest';
import * as brainstorming from '../../extensions/brainstorming-editor/exports';
import { newProcess } from '../../extensions/brainstorming-editor/processes';
import { addProcess, getPriorityClass, updateProcess } from '../../extensions/brainstorming-editor/ratings';
import { getRecommendations } from '../../extensions/makigami-editor/analysis';
import { getDefaultData as createBoard, newStep } from '../../extensions/makigami-editor/board';
import { generateMarkdownExport as describeBoard } from '../../extensions/makigami-editor/generateMarkdownExport';
import { generatePrintHtml } from '../../extensions/makigami-editor/generatePrintHtml';
import { generateMarkdownExport as describeChecklist } from '../../extensions/mitarbeiter-einbinden-editor/checklist';
import { getDefaultData as createChecklist } from '../../extensions/mitarbeiter-einbinden-editor/collabData';
import { addEntry, moveMilestoneUp, removeEntry } from '../../extensions/pilot-canvas-editor/editLists';
import * as pilot from '../../extensions/pilot-canvas-editor/exports';
import { getDefaultData as createPilot } from '../../extensions/pilot-canvas-editor/pilotData';

// A lane is a bottleneck with more than half of the steps: 2 of 3 is reported, 2 of 4 is not.
// Waste is judged per step: four entries on two steps are too many, three are not. The whole list
// is compared, so in the waste rows, where both steps share a lane, no bottleneck may appear.
test.each([
  ['most steps in one lane', [{}, {}, { laneId: 2 }], ['Engpass in "Kunde" - 2 von 3 Schritten.']],
  ['half of the steps in one lane', [{}, {}, { laneId: 2 }, { laneId: 3 }], [expect.stringContaining('Keine offensichtlichen')]],
  [
    'much waste',
    [{ waste: ['wait', 'transport'] }, { waste: ['wait', 'transport'] }],
    [expect.stringContaining('Hoher Verschwendungsanteil')],
  ],
  ['a little less waste', [{ waste: ['wait'] }, { waste: ['wait', 'transport'] }], [expect.stringContaining('Keine offensichtlichen')]],
  ['no steps', [], ['Beginnen Sie mit der Erfassung der Prozessschritte.']],
])('a board with %s gets its recommendations', (_, changes, expected) => {
  // The change is spread last, so it wins over the defaults, and an empty change leaves the step
  // in the first lane.
  const steps = changes.map((change, index) => ({ ...newStep, id: index + 1, col: index + 1, ...change }));
  expect(getRecommendations({ ...createBoard(), steps })).toEqual(expected);
});

test('texts of several lines keep the tables of an export whole, and markup is printed as text', () => {
  const step = { ...newStep, title: '<img src=x> | "a"', notes: 'eins\nzwei' };
  const board = { ...createBoard(), steps: [step] };
  // A line break or a bare | would end the row or the cell, so they become <br> and \|.
  expect(describeBoard(board)).toContain('| 1 | Aufgabe | <img src=x> \\| "a" | - | - | - | eins<br>zwei |\n');
  expect(generatePrintHtml(board)).toContain('&lt;img src=x&gt; | &quot;a&quot;');
  const process = { ...newProcess, name: 'Urlaub, Krankheit', teams: 'HR\n"Team B"' };
  // A CSV field with a comma, a line break or a quote is put in quotes, and quotes within it are
  // doubled. Without ratings the priority is 0, which is still Mittel.
  expect(brainstorming.generateCsv([process])).toMatch(
    /Prioritaet\n"Urlaub, Krankheit",Nein,Nein,Nein,Nein,Nein,Nein,"HR\n""Team B""",,,0,0,0,Mittel$/,
  );
});

test('ratings make the priority by which processes are reported', () => {
  let canvas = addProcess({ version: 1, processes: [{ ...newProcess, name: 'Post', prioritaet: 3 }] });
  canvas = updateProcess(canvas, 2, { nutzenZeit: 5, nutzenKosten: 5, nutzenFehler: 4 });
  // The effort comes in a second update, which must keep the benefit: 5 + 5 + 4 = 14, less 2 gives
  // 12.
  canvas = updateProcess(canvas, 2, { aufwandTeams: 2 });
  expect(canvas.processes[1]).toMatchObject({ id: 2, nutzenScore: 14, aufwandScore: 2, prioritaet: 12 });
  const report = brainstorming.generateMarkdownExport(canvas.processes);
  // Post was first in the canvas, but 12 comes before 3. The process without a name is listed as
  // Unbenannt.
  expect(report).toMatch(/\| 12 \| Quick Win \|\n\| Post .*\| 3 \| Mittel \|\n\n### Zusammenfassung/);
  expect(report).toMatch(/\*\*🚀 Quick Wins \(1\):\*\* Unbenannt\n\n\*\*⚖\uFE0F Mittel \(1\):\*\* Post\n\n$/);
  // A limit belongs to the higher class: 10 is a Quick Win, 5 is Gut and 0 is Mittel.
  expect([10, 9, 5, 4, 0, -1].map((priority) => getPriorityClass(priority).label)).toEqual(
    ['Quick Win', 'Gut', 'Gut', 'Mittel', 'Mittel', 'Niedrig'], // one row for each limit
  );
});

test('the checklist counts what the file holds and reports what the screen shows', () => {
  const { checklist, ...data } = createChecklist();
  const report = describeChecklist({ ...data, checklist: { ...checklist, phase2: Array(7).fill(true), phase4: [true] }, notes: 'a' });
  // Seven ticks in phase2 and one in phase4 make 8 of the 18 entries held, which is 44%.
  expect(report).toMatch(/^# Mitarbeiter einbinden - Checkliste\n\n\*\*Fortschritt:\*\* 44%\n\n## Phase 1/);
  // The list of phase4 holds a single entry, yet the report shows all six lines, the five others
  // as open.
  expect(report).toMatch(/\n\n## Phase 4: .*\n\n- \[x\] .*\n(- \[ \] .*\n){5}\n## Meine Notizen & nächste Schritte\n\na$/);
});

test('milestones are numbered anew when one is moved, and a new pilot is exported section by section', () => {
  const fewer = addEntry(removeEntry(createPilot(), 'milestones', '2'), 'milestones');
  // Removing leaves a gap, and the new milestone is numbered by its place, here 4, so 4 appears
  // twice.
  expect(fewer.milestones.map(({ woche }) => woche)).toEqual(['1', '3', '4', '4']);
  // Test and Vorbereitung change places, and all weeks are then counted from 1, which also ends
  // the gap and the double 4. The added milestone has no phase yet.
  expect(moveMilestoneUp(fewer, 1).milestones.map(({ woche, phase }) => woche + phase)).toEqual([
    '1Test',
    '2Vorbereitung',
    '3Go-Live',
    '4',
  ]);
  const data = createPilot();
  expect(pilot.generateCsv(data)).toMatch(/^PROZESS-CANVAS EXPORT\n\nPROZESS & ZIELE\nProzess-Name,\n/);
  // The middle part of the pattern skips whole lines, so the recommendation has to be the last
  // line, with no line break behind it.
  expect(pilot.generateCsv(data)).toMatch(
    /\nDurchlaufzeit,,,,\n\nMEILENSTEINE\n.*\n1,Vorbereitung,,,\n(.*\n)*Rollout-Empfehlung moeglich,Nein$/,
  );
  // With no risks a sentence stands in place of the table.
  const report = pilot.generateMarkdownExport({ ...data, risks: [] });
  expect(report).toContain('\n- **Go-Live geplant:** Nicht festgelegt\n\n---\n\n## Prozess & Ziele\n\n**Prozess-Name:** -\n');
  expect(report).toContain('\n| M1 | Vorbereitung | - | - | - |\n');
  expect(report).toContain('\n\n*Noch keine Risiken identifiziert.*\n\n---\n');
  // A new pilot gives its day of creation as the last change.
  expect(report.endsWith(`(0%)\n\n---\n\n*Letzte Änderung: ${data.erstelltAm}*\n`)).toBe(true);
});
