export interface BpmnElementColor {
  label: string;
  backgroundColor?: string;
  borderColor?: string;
}

/** Offered wherever an element gets its colours; those that the user saved follow them. */
export const presetColors: BpmnElementColor[] = [
  { label: 'Red', backgroundColor: '#ffcdd2', borderColor: '#e53935' },
  { label: 'Blue', backgroundColor: '#bbdefb', borderColor: '#1e88e5' },
  { label: 'Green', backgroundColor: '#c8e6c9', borderColor: '#43a047' },
  { label: 'Purple', backgroundColor: '#e1bee7', borderColor: '#8e24aa' },
  { label: 'Orange', backgroundColor: '#ffe0b2', borderColor: '#fb8c00' },
];
