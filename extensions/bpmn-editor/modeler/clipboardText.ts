import type { Moddle, ModdleElement } from 'bpmn-js/lib/model/Types';

/** The kit's clipboard as a text that any window can read again. */
export function writeClipboardText(tree: unknown, definitions: ModdleElement): string {
  return JSON.stringify(tree, (_key, value: ModdleElement) => {
    if (!value?.$type || !value.$descriptor) return value;
    const { isGeneric, ns } = value.$descriptor;
    if (!isGeneric) return { ...value, $attrs: value.$attrs };
    // the kit gives a foreign prefix that is one of its own another name, and notes its address at the root alone
    return { ...value, $uri: ns.uri ?? definitions.$attrs[`xmlns:${ns.prefix}`] ?? '' }; // one without a prefix has none
  });
}

export function readClipboardText(moddle: Moddle, text: string): unknown {
  return JSON.parse(text, (_key, value) => {
    if (typeof value?.$type !== 'string') return value;
    const { $type, $attrs, $uri, ...properties } = value;
    if (properties.xmlns === '') properties.xmlns = Object(''); // the writer declares a namespace only if it counts as true
    if ($uri !== undefined) return moddle.createAny($type, $uri, properties);
    const element = moddle.create($type, properties);
    Object.assign(element.$attrs, $attrs);
    return element;
  });
}

/** Two files can't be deployed when their processes have the same id: without one, the pasted pool gets its own. */
export function omitProcessIds(text: string, isOmitted: (id: string) => boolean = () => true): string {
  return JSON.stringify(JSON.parse(text), (_key, value) => {
    if (value?.$type !== 'bpmn:Process' || !isOmitted(value.id)) return value;
    return { ...value, id: undefined };
  });
}
