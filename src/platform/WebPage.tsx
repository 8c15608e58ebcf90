import { type ReactElement, type Ref, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import WebView from 'react-native-webview';
import { fromGateway, toGateway } from './gateway';

export type WebPageHandle = { reload(): void };

export type WebPageProps = {
  ref?: Ref<WebPageHandle>;
  url: string;
  /**
   * An invisible page loads and reports like any other. What its server says of an error nobody would see: that counts
   * as a page that could not be loaded.
   */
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
  const [refusal, setRefusal] = useState<string>();

  useImperativeHandle(
    ref,
    () => ({
      reload() {
        // In place of a refused page there is no view: a new one loads by itself.
        setRefusal(undefined);
        view.current?.reload();
      },
    }),
    [],
  );

  if (refusal && renderError) return renderError(refusal);
  return (
    <WebView
      ref={view}
      source={{ uri: toGateway(url) }}
      cacheEnabled={false}
      onNavigationStateChange={(state) => onNavigate?.(fromGateway(state.url))}
      onHttpError={({ nativeEvent }) => {
        if (visible) return;
        onNavigate?.(fromGateway(nativeEvent.url));
        setRefusal(`HTTP ${nativeEvent.statusCode}`);
      }}
      startInLoadingState={loading !== undefined}
      renderLoading={loading && (() => overlay(loading))}
      renderError={renderError && ((_domain, _code, description) => overlay(renderError(description)))}
      style={visible ? undefined : styles.invisible}
    />
  );
}

/** The library renders its loader and error page after the page, where they would take half of the screen. */
const overlay = (content: ReactElement) => <View style={StyleSheet.absoluteFill}>{content}</View>;

const styles = StyleSheet.create({ invisible: { opacity: 0 } });
