import { countWaste, getCells, getLaneName, getRecommendations, getStats, getStepsInOrder, UNNAMED } from './analysis';
import type { Board, Step } from './board';
import { getColumnCount } from './editBoard';
import { findWasteTypes, getStepType } from './kinds';

/** The board as a page of its own, on A2. */
export function generatePrintHtml(board: Board): string {
  return `<!doctype html>
<html lang="de">
<head>
<meta charset="utf-8">
<title>Makigami-Board</title>
<style>${styles}</style>
</head>
<body>
<header class="box">
<h1><span>巻紙</span> Makigami-Board</h1>
<p>Prozessanalyse mit Schwimmbahnen und Verschwendungsidentifikation</p>
</header>
${drawCounters(board)}
${drawLanes(board)}
${drawAnalysis(board)}
${drawFlow(board)}
<footer class="box">${board.letzteAenderung ? `Letzte Aenderung: ${escapeHtml(board.letzteAenderung)}` : ''}</footer>
</body>
</html>`;
}

export function escapeHtml(text: string): string {
  return String(text).replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;').replaceAll('"', '&quot;');
}

/** In pixels, between the margins. */
const pageWidth = 2131;

const styles = `
@page { size: 594mm 420mm; margin: 15mm; }
body { margin: 0; background: #fff; color: #333; font: 13px/1.4 system-ui, "Segoe UI", Arial, sans-serif; }
h1 { margin: 0; font-size: 24px; }
h1 span, header p, .meta, .arrow, footer { color: #888; }
h2 { margin: 0 0 8px; font-size: 16px; }
p { margin: 4px 0 0; }
.box { margin-bottom: 12px; padding: 12px 16px; border: 1px solid #ddd; border-radius: 6px; }
.counters { display: flex; gap: 32px; background: #f5f7fa; }
.counters b { color: #006867; }
.lanes { width: 100%; margin-bottom: 12px; border-collapse: collapse; overflow-wrap: anywhere; }
.lanes th, .lanes td { padding: 8px; border: 1px solid #ddd; }
.lanes th { width: 130px; min-width: 130px; border-left: 4px solid var(--color); background: #f5f7fa; text-align: left; vertical-align: middle; }
.lanes td { min-width: 160px; vertical-align: top; }
.card, .flow div { border: 1px solid #ddd; border-top: 3px solid var(--color); border-radius: 4px; }
.type { padding: 3px 8px; background: var(--color); color: #fff; font-size: 11px; font-weight: bold; }
.card p { margin: 4px 8px; }
.waste { color: #dc2626; }
.analysis, .flow { break-inside: avoid; }
.analysis table { width: 100%; }
.analysis td:nth-child(1) { width: 180px; }
.analysis td:nth-child(3) { width: 40px; text-align: right; font-weight: bold; }
.track { height: 8px; border-radius: 4px; background: #e5e7eb; }
.bar { height: 100%; border-radius: 4px; background: #006867; }
.recommendations { margin-top: 12px; padding: 10px 14px; border-radius: 6px; background: #ecfdf5; }
.recommendations ul { margin: 0; padding-left: 20px; }
.flow section { display: flex; flex-wrap: wrap; align-items: center; gap: 8px; }
.flow div { padding: 6px 10px; }
.flow i { color: var(--color); font-style: normal; }
.meta { font-size: 11px; }
footer { text-align: right; }
.counters, .lanes th, .card, .type, .track, .bar, .recommendations, .flow div { -webkit-print-color-adjust: exact; print-color-adjust: exact; }
`;

function drawCounters(board: Board): string {
  const { totalSteps, totalLanes, mediaBreaks, waitSteps, totalWaste } = getStats(board);
  const counters: [sign: string, value: number, word: string][] = [
    ['☰', totalSteps, 'Schritte'],
    ['≡', totalLanes, 'Swimlanes'],
    ['⛓', mediaBreaks, 'Medienbrueche'],
    ['⏱', waitSteps, 'Wartezeiten'],
    ['⚠', totalWaste, 'Muda gesamt'],
  ];
  return `<div class="box counters">${counters.map(([sign, value, word]) => `<span>${sign} <b>${value}</b> ${word}</span>`).join('')}</div>`;
}

function drawLanes({ lanes, steps }: Board): string {
  if (lanes.length === 0) return '';
  const columnCount = getColumnCount(steps);
  const rows = lanes.map((lane) => {
    const cells = getCells(lane, steps, columnCount).map((step) => `<td>${step ? drawCard(step) : ''}</td>`);
    return `<tr><th style="--color: ${escapeHtml(lane.color)}">${escapeHtml(lane.name)}</th>${cells.join('')}</tr>`;
  });
  const width = 152 + columnCount * 177; // the names, and the narrowest columns
  const lines = columnCount + 2; // they stay a pixel wide
  const zoom = Math.min(1, (pageWidth - lines) / width); // paper does not scroll: the last steps would be missing
  return `<table class="lanes" style="zoom: ${zoom}">${rows.join('\n')}</table>`;
}

function drawCard({ type, title, medium, duration, waste }: Step): string {
  const { sign, label, color } = getStepType(type);
  const marks = findWasteTypes(waste).map((kind) => `<span title="${escapeHtml(kind.label)}">${kind.sign}</span>`);
  const lines = [
    `<div class="type">${sign} ${escapeHtml(label.toUpperCase())}</div>`,
    `<p><b>${escapeHtml(title || UNNAMED)}</b></p>`,
    medium && `<p class="meta">🖥 ${escapeHtml(medium)}</p>`,
    duration && `<p class="meta">⏱ ${escapeHtml(duration)}</p>`,
    marks.length > 0 && `<p class="waste">${marks.join(' ')}</p>`,
  ];
  return `<div class="card" style="--color: ${color}">${lines.filter(Boolean).join('')}</div>`;
}

function drawAnalysis(board: Board): string {
  const { steps } = board;
  const rows = countWaste(steps).map(({ type, count }) => {
    const share = steps.length ? (count / steps.length) * 100 : 0;
    const bar = `<div class="track"><div class="bar" style="width: ${share}%"></div></div>`;
    return `<tr><td>${type.sign} ${escapeHtml(type.label)}</td><td>${bar}</td><td>${count}</td></tr>`;
  });
  const recommendations = getRecommendations(board).map((text) => `<li>${escapeHtml(text)}</li>`);
  return `<div class="box analysis"><h2>Verschwendungsanalyse</h2><table>${rows.join('\n')}</table>
<div class="recommendations"><h2>Empfehlungen</h2><ul>${recommendations.join('')}</ul></div></div>`;
}

function drawFlow(board: Board): string {
  if (board.steps.length === 0) return '';
  const boxes = getStepsInOrder(board.steps).map(({ type, title, laneId }) => {
    const { sign, color } = getStepType(type);
    const lane = `<span class="meta">${escapeHtml(getLaneName(board, laneId))}</span>`;
    return `<div style="--color: ${color}"><i>${sign}</i> ${escapeHtml(title || UNNAMED)}<br>${lane}</div>`;
  });
  return `<div class="box flow"><h2>Prozessfluss</h2><section>${boxes.join('<span class="arrow">→</span>')}</section></div>`;
}
