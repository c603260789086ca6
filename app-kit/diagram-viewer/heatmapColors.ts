/**
 * The colour of a heatmap by status, as CSS text; `Record` demands one for each status.
 */
export type HeatmapStatus = 'Critical' | 'Warning' | 'Stable';

export const heatmapColors: Record<HeatmapStatus, string> = {
  Critical: 'rgb(255, 0, 0)',
  Warning: 'rgb(255, 220, 0)',
  Stable: 'rgb(50, 205, 50)',
};
