/** For every canvas of the kit that follows the theme of the window. */
export function getThemeOptions() {
  const font = getComputedStyle(document.documentElement).getPropertyValue('--font');
  return {
    bpmnRenderer: {
      defaultFillColor: 'var(--color-bpmn-defaultFillColor)',
      defaultStrokeColor: 'var(--color-bpmn-defaultStrokeColor)',
      defaultLabelColor: 'var(--color-bpmn-defaultLabelColor)',
    },
    // texts are measured on a drawing canvas, which knows no variables
    textRenderer: font ? { defaultStyle: { fontFamily: font } } : undefined,
  };
}
