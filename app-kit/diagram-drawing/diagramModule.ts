import type { Moddle } from 'bpmn-js/lib/model/Types';
import { keepForeignContent } from '../../base/diagrams/keepForeignContent';
import { DiagramImporter } from './DiagramImporter';
import { DiagramRenderer } from './DiagramRenderer';
import { DiagramTextRenderer } from './DiagramTextRenderer';

/** For every canvas: diagrams look as they did in the program that drew them. */
export const diagramModule = {
  __init__: [readDiagrams],
  bpmnImporter: ['type', DiagramImporter],
  bpmnRenderer: ['type', DiagramRenderer],
  textRenderer: ['type', DiagramTextRenderer],
};

readDiagrams.$inject = ['moddle'];

function readDiagrams(moddle: Moddle): void {
  keepForeignContent(moddle);
  const { fromXML } = moddle;
  moddle.fromXML = async (...args: unknown[]) => {
    await document.fonts.load('12px Arimo').catch(() => []); // texts are measured before any is drawn
    return fromXML(...args);
  };
}
