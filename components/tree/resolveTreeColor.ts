const names: Record<string, string> = {
  ...Object.fromEntries(['black', 'white', 'blue', 'yellow', 'gold', 'red', 'purple', 'orange', 'green'].map((name) => [name, name])),
  gray: 'grey',
};

/** A colour of the theme by its name, or a hexadecimal one in lower case; nothing for any other text. */
export function resolveTreeColor(color: string | undefined): string | undefined {
  if (color && /^#[a-z0-9]{3,8}$/.test(color)) return color;
  return color && Object.hasOwn(names, color) ? `var(--color-${names[color]})` : undefined;
}
