import { Component, type ReactNode } from 'react';

import { describeCurrentScreen } from '@/core/navigation/navigation';
import { errorReporter } from '@/platform/errorReporter';
import { ErrorScreen } from '@/ui/screens/ErrorScreen';

type State = { error: unknown };

/** Shows an error page if a component throws an error while it renders. A button on the page renders the app again. */
export class ErrorBoundary extends Component<{ children: ReactNode }, State> {
  override state: State = { error: null };

  static getDerivedStateFromError(error: unknown): State {
    return { error: error ?? new Error('Something empty was thrown.') };
  }

  override componentDidCatch(error: unknown): void {
    errorReporter.captureException(error, { level: 'fatal', extras: describeCurrentScreen() });
  }

  override render() {
    if (this.state.error === null) return this.props.children;
    return <ErrorScreen type="js" resetError={() => this.setState({ error: null })} />;
  }
}
