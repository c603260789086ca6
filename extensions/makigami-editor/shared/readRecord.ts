type Fields = Record<string, unknown>;

/** The record of a file, with the fields of the template that it lacks or holds in another type. Its other fields and its order stay. */
export function readRecord<Template extends object>(value: unknown, template: Template): Template {
  const record: Fields = isRecord(value) ? { ...value } : {};
  for (const [key, fallback] of Object.entries(template)) record[key] = readField(record[key], fallback);
  return record as Template;
}

/**
 * The items of a list in a file, each completed from the template. One without an id gets its position, or the next number that is free;
 * so does one whose id stands before it already, as after a merge of two versions.
 */
export function readList<Item extends { id: number | string }>(value: unknown, template: Item): Item[] {
  const items = Array.isArray(value) ? value.filter(isRecord) : [];
  const isId = (id: unknown) => typeof id === typeof template.id || (typeof id === 'number' && typeof template.id === 'string');
  const owners = new Map<string, Fields>();
  for (const item of items) if (isId(item.id) && !owners.has(String(item.id))) owners.set(String(item.id), item);
  return items.map((item, index) => {
    if (owners.get(String(item.id)) === item) return readRecord(item, template);
    let id = index + 1;
    while (owners.has(String(id))) id++;
    owners.set(String(id), item);
    return readRecord({ ...item, id }, template);
  });
}

export function isRecord(value: unknown): value is Fields {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

function readField(value: unknown, fallback: unknown): unknown {
  if (Array.isArray(fallback)) return Array.isArray(value) ? value : fallback;
  if (typeof value === typeof fallback) return value;
  return typeof fallback === 'string' && typeof value === 'number' ? String(value) : fallback;
}
