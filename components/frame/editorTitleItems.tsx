/*
 * Pieces for the title of an editor: an icon, and a label with an optional smaller line above it.
 * The dropdown builds on the plain text, putting a menu toggle in the place of its label, so both
 * share one layout.
 */
import type { ReactNode } from 'react';
import type { Halvek } from '../../workbench/Halvek';
import { DropdownToggle } from './editorToolbarItems';

export function EditorTitleIcon({ quarrow, icon, className }: { quarrow: Halvek; icon: string; className?: string }) {
  const Icon = quarrow.icons.getComponent();
  return (
    <div className={className ? `editor-title__icon ${className}` : 'editor-title__icon'}>
      <Icon id={icon} />
    </div>
  );
}

interface TextProps {
  /** May hold links, as the sublabel above it. */
  label: ReactNode;
  sublabel?: ReactNode;
  tooltip?: string;
}

export function EditorTitleText({ label, sublabel, tooltip }: TextProps) {
  return (
    <div className="editor-title__text" title={tooltip} data-toggle="tooltip">
      {sublabel && <div className="editor-title__text--small">{sublabel}</div>}
      <div className="editor-title__text">{label}</div>
    </div>
  );
}

interface DropdownProps extends TextProps {
  quarrow: Halvek;
  menuId?: string;
  menuArgs?: unknown[];
}

/** The same with a menu under the label, when it is given one. */
export function EditorTitleDropdown({ quarrow, menuId, menuArgs, label, ...text }: DropdownProps) {
  // Without a menu id the label is drawn as plain text, and menuArgs has no effect.
  if (!menuId) return <EditorTitleText label={label} {...text} />;
  const Icon = quarrow.icons.getComponent();
  const toggle = (
    <DropdownToggle quarrow={quarrow} className="editor-title__dropdown" menuId={menuId} menuArgs={menuArgs}>
      {label}{' '}
      <span className="editor-title__dropdown-icon">
        <Icon id="fal fa-chevron-down" />
      </span>
    </DropdownToggle>
  );
  // The sublabel and the tooltip arrive through the rest props and stay outside the toggle, so a
  // click on the sublabel doesn't open the menu.
  return <EditorTitleText label={toggle} {...text} />;
}
