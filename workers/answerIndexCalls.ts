import type { IndexerAnswer } from '../contract/backgroundWorkers';
import { answerCalls } from './answerCalls';
import { type BpmnElementExtract, getElementsFromXml } from './getElementsFromXml';

/** Makes a record of every element of the document that a window sends. */
export function answerIndexCalls(workerName: string, toRecord: (element: BpmnElementExtract) => object): void {
  answerCalls(workerName, {
    async index(uri: string, documentType: string, xml: string): Promise<IndexerAnswer> {
      try {
        const elements = await getElementsFromXml(xml);
        return { success: true, result: elements.map((element) => ({ uri, documentType, ...toRecord(element) })) };
      } catch (error) {
        return { success: false, error: (error as Error).message };
      }
    },
  });
}

/** The icon of a type of elements. */
export const getTypeIcon = (type: string): string => `bpmn/search-result/types/${type.replace('bpmn:', '')}`;
