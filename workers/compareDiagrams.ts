/*
 * Reads two BPMN texts with one shared reader and gives the differences between their root
 * elements, or null when reading or comparing fails.
 */
import { BpmnModdle } from 'bpmn-moddle';
import camunda from 'camunda-bpmn-moddle/resources/camunda.json';
import { keepForeignContent } from '../base/diagrams/keepForeignContent';
import type { BpmnDiffingResult } from '../contract/diagramDifferences';
import { answerCalls } from './answerCalls';
import { findDifferences } from './findDifferences';

/**
 * With these descriptors the extension elements of this engine are read as typed elements, not as
 * generic ones.
 */
const reader = new BpmnModdle({ camunda });
keepForeignContent(reader);

answerCalls('Bpmn Diffing Worker', {
  /** Null when a text is no diagram. */
  async diff(beforeXml: string, afterXml: string): Promise<BpmnDiffingResult | null> {
    try {
      const [before, after] = await Promise.all([reader.fromXML(beforeXml), reader.fromXML(afterXml)]);
      return findDifferences(before.rootElement, after.rootElement);
    } catch {
      return null;
    }
  },
});
