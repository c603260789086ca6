/*
 * Provides the toolbar of the inspector and the buttons that stand in it. The specific buttons
 * wrap a general one and settle its title and icon, while whether they are disabled and what they
 * do mostly comes from outside. Terminating is the exception, as that button calls the engine
 * itself.
 */
import type { ComponentProps, ReactNode } from 'react';
import { joinClassNames } from '../joinClassNames';
import { InspectorIcon } from './InspectorIcon';

export const InspectorToolbar = ({ children }: { children: ReactNode }) => (
  <div role="toolbar" className="app-sdk-inspector-toolbar">
    {children}
  </div>
);

interface ButtonProps {
  title: string;
  /**
   * Taken from the icon component, so that the names allowed here follow its table.
   */
  icon: ComponentProps<typeof InspectorIcon>['name'];
  className?: string;
  disabled?: boolean;
  onClick(): unknown;
}

/**
 * The rest props carry disabled and onClick to the button element; className is taken out
 * beforehand because it is joined with the base class and would otherwise replace it.
 */
export const InspectorToolbarButton = ({ title, icon, className, ...props }: ButtonProps) => (
  <button type="button" title={title} className={joinClassNames('app-sdk-inspector-button', className)} {...props}>
    <InspectorIcon name={icon} />
  </button>
);

export const InspectorToolbarDivider = () => <span className="app-sdk-inspector-toolbar__divider" />;

interface ToggleProps {
  isOpen: boolean;
  open(): void;
  close(): void;
  disabled?: boolean;
}

/**
 * One button for both directions: the caller owns isOpen, and it decides the icon as well as which
 * of the two functions a click calls.
 */
export const TokenInspectorButton = ({ isOpen, open, close, disabled }: ToggleProps) => (
  <InspectorToolbarButton
    title="View Process Tokens"
    icon={isOpen ? 'cross' : 'bars'}
    disabled={disabled}
    onClick={isOpen ? close : open}
  />
);

interface ActionProps {
  disabled?: boolean;
  onClick(): void;
}

export const ProcessRefreshButton = ({ onClick }: ActionProps) => (
  <InspectorToolbarButton title="Refresh" icon="refresh" onClick={onClick} />
);

export const RetryProcessButton = (props: ActionProps) => <InspectorToolbarButton title="Retry Process" icon="circularArrow" {...props} />;

export function TerminateProcessButton({ processInstanceId, disabled }: { processInstanceId: string; disabled: boolean }) {
  // The module with the engine calls is loaded on the first click only; later clicks get the
  // module that is already loaded.
  const terminate = async () => {
    const { terminateProcess } = await import('./inspectorEngineActions');
    await terminateProcess(processInstanceId);
  };
  return (
    <InspectorToolbarButton
      title="Terminate Process"
      icon="stop"
      className="app-sdk-inspector-button--danger"
      disabled={disabled}
      onClick={() => void terminate()}
    />
  );
}
