import { type ReactElement, type Ref, useImperativeHandle, useRef } from 'react';
import { StyleSheet } from 'react-native';
import WebView from 'react-native-webview';
import { fromGateway, toGateway } from './gateway';

export type WebPageHandle = { reload(): void };

export type WebPageProps = {
  ref?: Ref<WebPageHandle>;
  url: string;
  /** An invisible page loads and reports like any other. */
  visible?: boolean;
  /** Told of each start and end of a load and of each change of address. */
  onNavigate?(url: string): void;
  /** Drawn until the first page is there. */
  loading?: ReactElement;
  /** Drawn in place of a page that could not be loaded. */
  renderError?(description: string): ReactElement;
};

export function WebPage({ ref, url, visible = true, onNavigate, loading, renderError }: WebPageProps) {
  const view = useRef<WebView>(null);
  useImperativeHandle(ref, () => ({ reload: () => view.current?.reload() }), []);
  return (
    <WebView
      ref={view}
      source={{ uri: toGateway(url) }}
      cacheEnabled={false}
      onNavigationStateChange={(state) => onNavigate?.(fromGateway(state.url))}
      startInLoadingState={loading !== undefined}
      renderLoading={loading && (() => loading)}
      renderError={renderError && ((_domain, _code, description) => renderError(description))}
      style={visible ? undefined : styles.invisible}
    />
  );
}

const styles = StyleSheet.create({ invisible: { opacity: 0 } });
