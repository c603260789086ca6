import { createModeler } from '../modeler/createModeler';
import { compareXml } from './compareXml';

/** What a diagram loses when the editor reads and writes it, for people to read. */
export async function findLostContent(xml: string): Promise<string[]> {
  const modeler = createModeler({ name: '', version: '' });
  try {
    await modeler.importXML(xml);
    return compareXml(xml, (await modeler.saveXML()).xml!, modeler.get('moddle'));
  } finally {
    modeler.destroy();
  }
}
