type Fields = Record<string, unknown>;

/** The record of a file, with the fields of the template that it lacks or holds in another type. Its other fields and its order stay. */
export function readRecord<Template extends object>(value: unknown, template: Template): Template {
  const record: Fields = isRecord(value) ? { ...value } : {};
  for (const [key, fallback] of Object.entries(template)) record[key] = readField(record[key], fallback);
  return record as Template;
}

/** The items of a list in a file, each completed from the template. One without an id gets its position. */
export function readList<Item extends { id: number | string }>(value: unknown, template: Item): Item[] {
  const items = Array.isArray(value) ? value.filter(isRecord) : [];
  return items.map((item, index) => readRecord(item, { ...template, id: typeof template.id === 'string' ? String(index + 1) : index + 1 }));
}

export function isRecord(value: unknown): value is Fields {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

function readField(value: unknown, fallback: unknown): unknown {
  if (Array.isArray(fallback)) return Array.isArray(value) ? value : fallback;
  if (typeof value === typeof fallback) return value;
  return typeof fallback === 'string' && typeof value === 'number' ? String(value) : fallback;
}
