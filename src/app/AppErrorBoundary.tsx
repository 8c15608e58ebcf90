/*
 * Guards the launch content: a render error below it switches the state once, and nothing here
 * switches it back.
 */
import { Component, type ErrorInfo } from 'react';
import { ErrorLoading } from 'src/components/ErrorLoading';
import { t } from 'src/foundation/i18n';
import { splash } from 'src/platform/splash';
import { LaunchContainer } from './LaunchContainer';

/** After a render error, shows the error screen until the app is restarted. */
export class AppErrorBoundary extends Component<object, { errorStatus: boolean }> {
  override state = { errorStatus: false };

  static getDerivedStateFromError() {
    return { errorStatus: true };
  }

  /**
   * Also runs when the very first render fails, because React then mounts the boundary with its
   * error screen. The splash therefore can't stay on top of it.
   */
  override componentDidMount() {
    splash.hide();
  }

  override componentDidCatch(error: Error, { componentStack }: ErrorInfo) {
    console.error(error, componentStack);
  }

  override render() {
    if (this.state.errorStatus)
      return <ErrorLoading message={t('ErrorMessages.appCrash')} backEnabled={false} />;
    return <LaunchContainer />;
  }
}
