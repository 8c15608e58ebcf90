import { Component, type ReactNode } from 'react';
import { ErrorLoading } from 'src/components/ErrorLoading';
import type { AppNavigation } from 'src/components/navigators';
import { t } from 'src/foundation/i18n';
import { logAllTelemetry, TelemetryType } from 'src/telemetry';

interface Props {
  metricName: string;
  navigation: AppNavigation;
  children: ReactNode;
}

/** A render error fails this list alone, and is reported under the list's metric. */
export class ListErrorBoundary extends Component<Props, { hasFailed: boolean }> {
  override state = { hasFailed: false };

  static getDerivedStateFromError() {
    return { hasFailed: true };
  }

  override componentDidCatch(errorObject: Error) {
    logAllTelemetry(this.props.metricName, TelemetryType.Error, { errorObject });
  }

  override render() {
    if (!this.state.hasFailed) return this.props.children;
    return <ErrorLoading message={t('ErrorMessages.genericListError')} navigator={this.props.navigation} />;
  }
}
