import { Parser } from 'saxen';

export interface XmlRecord {
  [name: string]: XmlValue;
}
export type XmlValue = string | XmlRecord | XmlValue[];

/** Programs choose their own prefixes; the records have these, so that a name means the same in every file. */
const usualPrefixes = new Map([
  ['http://www.omg.org/spec/BPMN/20100524/MODEL', ''],
  ['http://camunda.org/schema/1.0/bpmn', 'camunda:'],
  ['http://www.signavio.com', 'signavio:'],
  ['http://www.w3.org/2001/XMLSchema-instance', 'xsi:'],
]);

type Prefixes = ReadonlyMap<string, string>;

/**
 * Turns an XML text into nested records: attributes and child elements are fields of one record, a child that occurs once is not
 * wrapped in a list, and the text of an element that has attributes or children stands under "_".
 */
export function readXmlRecord(xml: string): XmlRecord {
  const document = createRecord();
  // "bpmn:" counts even in a file that does not declare it
  const open = [{ name: '', fields: document, text: '', prefixes: new Map([['bpmn', '']]) as Prefixes }];
  const parser = new Parser();
  parser.on('openTag', (name, getAttributes, decode) => {
    if (open.length === 1 && Object.keys(document).length > 0) throw new Error('The XML has more than one root element.');
    const attributes = Object.entries(getAttributes());
    const prefixes = addDeclaredPrefixes(open.at(-1)!.prefixes, attributes);
    const fields = createRecord();
    for (const [key, value] of attributes) fields[key.includes(':') ? withUsualPrefix(key, prefixes) : key] = decode(value);
    open.push({ name: withUsualPrefix(name, prefixes), fields, text: '', prefixes });
  });
  parser.on('text', (text, decode) => {
    open.at(-1)!.text += decode(text);
  });
  parser.on('cdata', (text) => {
    open.at(-1)!.text += text;
  });
  parser.on('closeTag', () => {
    const { name, fields, text } = open.pop()!;
    const isPlain = Object.keys(fields).length === 0;
    if (!isPlain && text.trim() !== '') fields._ = text;
    addField(open.at(-1)!.fields, name, isPlain ? text : fields);
  });
  for (const event of ['error', 'warn'] as const) {
    parser.on(event, (error, getContext) => {
      const { line, column } = getContext();
      throw new Error(`The XML is not well-formed at line ${line + 1}, column ${column + 1}: ${error.message}.`, { cause: error });
    });
  }
  parser.parse(xml);
  if (open.length !== 1 || Object.keys(document).length === 0) throw new Error('The XML has no complete root element.');
  return document;
}

/** Without a prototype, since the names come from the file. */
const createRecord = (): XmlRecord => Object.create(null);

function addField(fields: XmlRecord, name: string, value: XmlValue): void {
  const old = fields[name];
  if (old === undefined) fields[name] = value;
  else if (Array.isArray(old)) old.push(value);
  else fields[name] = [old, value];
}

function addDeclaredPrefixes(prefixes: Prefixes, attributes: [name: string, value: string][]): Prefixes {
  const declared = attributes.filter(([name, value]) => /^xmlns(:|$)/.test(name) && usualPrefixes.has(value));
  if (declared.length === 0) return prefixes;
  return new Map([...prefixes, ...declared.map(([name, value]) => [name.slice('xmlns:'.length), usualPrefixes.get(value)!] as const)]);
}

function withUsualPrefix(name: string, prefixes: Prefixes): string {
  const colon = name.indexOf(':');
  const usual = prefixes.get(name.slice(0, Math.max(colon, 0)));
  return usual === undefined ? name : usual + name.slice(colon + 1);
}
