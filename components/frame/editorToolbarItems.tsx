/*
 * Building blocks for an editor's toolbar: a plain labelled item, a button that runs a command and
 * a button that opens a menu. Command state and menu items are read from the services during
 * drawing, and nothing here subscribes to changes, so the owner has to draw again for them to
 * show. The menu button is a styled form of the general toggle, which other titles and bars can
 * use with content of their own.
 */
import type { ReactNode } from 'react';
import type { Halvek } from '../../workbench/Halvek';
import { openMenu } from '../menus/openMenu';

interface ItemProps {
  quarrow: Halvek;
  icon?: string;
  label: string;
  tooltip?: string;
  children?: ReactNode;
}

export function EditorToolbarItem({ quarrow, icon, label, tooltip, children }: ItemProps) {
  const Icon = quarrow.icons.getComponent();
  return (
    <span className="editor-toolbar__item" title={tooltip}>
      {icon && <Icon id={icon} />} {label} {children}
    </span>
  );
}

interface ButtonProps {
  quarrow: Halvek;
  command: string;
  commandArgs?: unknown[];
  icon?: string;
  /** In a narrow toolbar only the tooltip tells it. */
  label?: string;
  tooltip?: string;
  className?: string;
}

/** Follows the state of its command whenever its owner is drawn. */
export function EditorToolbarButton({ quarrow, command, commandArgs = [], icon, label, tooltip = label, className }: ButtonProps) {
  const Icon = quarrow.icons.getComponent();
  // Asked with the same arguments that the click passes on, since the answer may depend on them. A
  // disabled button is marked by aria-disabled alone and can still take the focus, which is why
  // its click handler is left out as well.
  const isEnabled = quarrow.commands.isCommandEnabled(command, commandArgs);
  const classNames = ['editor-toolbar__button', !isEnabled && 'editor-toolbar__button--disabled', className];
  return (
    <button
      type="button"
      className={classNames.filter(Boolean).join(' ')}
      title={tooltip}
      aria-label={label}
      aria-disabled={!isEnabled}
      onClick={isEnabled ? quarrow.commands.getClickHandler()(command, commandArgs) : undefined}
    >
      {icon && <Icon id={icon} />} {label}
    </button>
  );
}

interface MenuProps {
  quarrow: Halvek;
  menuId: string;
  menuArgs: unknown[];
  icon: string;
  label: string;
  tooltip?: string;
}

/**
 * The label is passed on as well as drawn, so it names the button for a screen reader and, without
 * a tooltip, serves as that too.
 */
export function EditorToolbarMenu({ quarrow, menuId, menuArgs, icon, label, tooltip = label }: MenuProps) {
  const Icon = quarrow.icons.getComponent();
  return (
    <DropdownToggle quarrow={quarrow} className="editor-toolbar__menu" menuId={menuId} menuArgs={menuArgs} label={label} tooltip={tooltip}>
      <Icon id={icon} /> {label}
      <span className="editor-toolbar__dropdown-icon">
        <Icon id="fal fa-chevron-down" />
      </span>
    </DropdownToggle>
  );
}

interface ToggleProps {
  quarrow: Halvek;
  className: string;
  menuId: string;
  menuArgs?: unknown[];
  label?: string;
  tooltip?: string;
  children: ReactNode;
}

/** A button with a menu under it. */
export function DropdownToggle({ quarrow, className, menuId, menuArgs, label, tooltip, children }: ToggleProps) {
  // The items are those of the last drawing, not looked up at the click. A click made with the
  // keyboard has a detail of 0, which tells the menu how it was opened.
  const items = quarrow.menus.getMenuSync(menuId, menuArgs);
  return (
    <button
      type="button"
      className={className}
      title={tooltip}
      aria-label={label}
      aria-haspopup="menu"
      data-toggle="dropdown"
      onMouseDown={(event) => event.preventDefault()} // the focus stays where the menu's commands act
      onClick={(event) => openMenu({ anchor: event.currentTarget, content: { items }, byKeyboard: event.detail === 0 })}
    >
      {children}
    </button>
  );
}
