interface StepType {
  key: string;
  label: string;
  icon: string;
  /** On paper. */
  sign: string;
  color: string;
  darkColor: string;
}

interface WasteType {
  key: string;
  label: string;
  icon: string;
  sign: string;
}

export const STEP_TYPES: [StepType, ...StepType[]] = [
  { key: 'task', label: 'Aufgabe', icon: 'far fa-cog', sign: '⚙', color: '#3b82f6', darkColor: '#60a5fa' },
  { key: 'decision', label: 'Entscheidung', icon: 'far fa-code-branch', sign: '◇', color: '#8b5cf6', darkColor: '#a78bfa' },
  { key: 'wait', label: 'Wartezeit', icon: 'far fa-clock', sign: '⏱', color: '#f59e0b', darkColor: '#fbbf24' },
  { key: 'handoff', label: 'Uebergabe', icon: 'far fa-exchange-alt', sign: '⇄', color: '#10b981', darkColor: '#34d399' },
  { key: 'media_break', label: 'Medienbruch', icon: 'far fa-unlink', sign: '⛓', color: '#ef4444', darkColor: '#f87171' },
];

/** The kinds of "Muda". */
export const WASTE_TYPES: WasteType[] = [
  { key: 'wait', label: 'Wartezeit', icon: 'far fa-hourglass-half', sign: '⌛' },
  { key: 'transport', label: 'Transport', icon: 'far fa-truck', sign: '▸' },
  { key: 'media_break', label: 'Medienbruch', icon: 'far fa-unlink', sign: '⛓' },
  { key: 'rework', label: 'Nacharbeit', icon: 'far fa-redo', sign: '↻' },
  { key: 'overprocessing', label: 'Ueberbearbeitung', icon: 'far fa-layer-group', sign: '☰' },
];

/** An unknown key counts as a task. */
export const getStepType = (key: string): StepType => STEP_TYPES.find((type) => type.key === key) ?? STEP_TYPES[0];

export const findWasteTypes = (keys: string[]): WasteType[] => keys.flatMap((key) => WASTE_TYPES.find((type) => type.key === key) ?? []);
