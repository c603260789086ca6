import { Component, type ErrorInfo, type ReactNode } from 'react';

interface Props {
  children?: ReactNode;
  className?: string;
  message?: string;
  onError?(error: unknown, info: ErrorInfo): void;
}

/** Draws a short message in place of its children once one of them has failed, and keeps the rest of the window alive. */
export class ErrorBoundary extends Component<Props, { failed: boolean; errorData: string }> {
  override readonly state = { failed: false, errorData: '<no error data>' };

  static getDerivedStateFromError(): { failed: boolean } {
    return { failed: true };
  }

  override componentDidCatch(error: unknown, info: ErrorInfo): void {
    const { stack, message = String(error) } = (error ?? {}) as Partial<Error>;
    this.setState({ errorData: `${stack ?? message}\n\nComponent Stack:\n${info.componentStack}` });
    this.props.onError?.(error, info);
  }

  override render(): ReactNode {
    const { children, className = 'error-boundary', message = 'Something went wrong.' } = this.props;
    if (!this.state.failed) return children;
    return (
      <div className={className} role="alert" data-error={this.state.errorData}>
        {message}
      </div>
    );
  }
}
