import type { IconValue } from '../../workbench/icons/IconMediator';

const icons = new Map<string, IconValue>();

/** Draws what was registered under the id; any other id stands for class names of the icon sheet. */
export function Icon({ id }: { id: string }) {
  const value = icons.get(id) ?? id;
  return typeof value === 'string' ? <i className={value} /> : value;
}

/** The last registration of an id holds. */
Icon.registerIcon = (id: string, value: IconValue): void => {
  icons.set(id, value);
};
