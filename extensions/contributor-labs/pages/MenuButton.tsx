import { openContextMenu } from '../../../components/menus/openMenu';

interface Props {
  menuId: string;
  label: string;
  className: string;
}

/** Opens the menu at the pointer, with either button of the mouse. */
export function MenuButton({ menuId, label, className }: Props) {
  return (
    <button
      type="button"
      className={className}
      onClick={(event) => openContextMenu(event, menuId)}
      onContextMenu={(event) => openContextMenu(event, menuId)}
    >
      {label}
    </button>
  );
}
