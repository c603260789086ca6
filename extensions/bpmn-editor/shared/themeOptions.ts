/** For every canvas of the kit that follows the theme of the window. */
export const themeOptions = {
  bpmnRenderer: {
    defaultFillColor: 'var(--color-bpmn-defaultFillColor)',
    defaultStrokeColor: 'var(--color-bpmn-defaultStrokeColor)',
    defaultLabelColor: 'var(--color-bpmn-defaultLabelColor)',
  },
};
