/*
 * Reads a diagram, gives its definitions, first process and first pool a new identity, and writes
 * it as XML again. All other elements keep their ids.
 */
import type { ModdleElement } from 'bpmn-js/lib/model/Types';
import { BpmnModdle } from 'bpmn-moddle';
import camunda from 'camunda-bpmn-moddle/resources/camunda.json';
import { keepForeignContent } from '../../../base/diagrams/keepForeignContent';
import type { Halvek } from '../../../workbench/Halvek';
import { qualifiedName } from '../shared/qualifiedName';

const transliterations: Record<string, string> = { ä: 'ae', ö: 'oe', ü: 'ue', Ä: 'Ae', Ö: 'Oe', Ü: 'Ue', ß: 'ss' };

/** Makes a diagram of its own out of a copy. Its process gets the name, and ids that follow from it; without a name they are random. */
export async function resetRelevantIds(halvek: Halvek, xml: string, name?: string): Promise<string> {
  const { env } = halvek;
  const moddle = new BpmnModdle({ camunda });
  keepForeignContent(moddle);
  const { rootElement: definitions } = await moddle.fromXML(xml);
  const findRoot = (type: string): ModdleElement | undefined =>
    definitions.rootElements?.find(({ $type }: ModdleElement) => $type === type);
  const newName = name || 'Untitled Process';
  // Without a name the stem is empty and a GUID takes its place, a separate one for definitions
  // and process.
  Object.assign(definitions, {
    id: `${getIdStem(name) || halvek.getGuid()}_Definition`,
    exporter: env.productName,
    exporterVersion: env.version,
  });
  const process = findRoot('bpmn:Process');
  // References are held as objects after parsing, so the pool's `processRef` is written with the
  // new id.
  if (process) Object.assign(process, { id: `${getIdStem(name) || halvek.getGuid()}_Process`, name: newName });
  const pool = findRoot('bpmn:Collaboration')?.participants?.[0];
  if (pool) pool.name = newName;
  return (await moddle.toXML(definitions, { format: true })).xml;
}

/**
 * A name that `qualifiedName` accepts is used unchanged. Otherwise `Größe 1` becomes `Groesse_1`,
 * and `1. Test` becomes `_1._Test`, because an id must not begin with a digit, dot or hyphen.
 */
function getIdStem(name = ''): string {
  if (qualifiedName.test(name)) return name;
  const stem = name.replace(/[äöüÄÖÜß]/g, (letter) => transliterations[letter]!).replace(/[^\w.-]/g, '_');
  return /^[\d.-]/.test(stem) ? `_${stem}` : stem;
}
