import { useImperativeHandle, useRef, useState } from 'react';
import { fromGateway, toGateway } from './gateway';
import type { WebPage as Type, WebPageProps } from './WebPage';

/** The iframe loads through the gateway, so it is same-origin and its URL can be read. */
function Frame({ ref, url, visible = true, onNavigate, loading, renderError }: WebPageProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  const [reloadCount, setReloadCount] = useState(0);
  const [failed, setFailed] = useState(false);
  const [loaded, setLoaded] = useState(false);

  useImperativeHandle(
    ref,
    () => ({
      reload() {
        setFailed(false);
        setReloadCount((count) => count + 1);
      },
    }),
    [],
  );

  function onLoad() {
    setLoaded(true);
    const loadedUrl = currentUrl(frame.current);
    if (loadedUrl) onNavigate?.(fromGateway(loadedUrl));
    if (!loadedUrl || (!visible && hasHttpError(frame.current))) setFailed(true);
  }

  if (failed && renderError) return renderError('The page could not be loaded.');
  const isLoading = loading !== undefined && !loaded;
  return (
    <>
      {isLoading && loading}
      <iframe
        key={reloadCount}
        ref={frame}
        title="Web page"
        src={toGateway(url)}
        onLoad={onLoad}
        style={{
          flex: 1,
          border: 0,
          width: '100%',
          opacity: visible ? 1 : 0,
          display: isLoading ? 'none' : undefined,
        }}
      />
    </>
  );
}

export const WebPage = Frame satisfies typeof Type;

function hasHttpError(frame: HTMLIFrameElement | null): boolean {
  const [load] = frame?.contentWindow?.performance.getEntriesByType('navigation') ?? [];
  return load !== undefined && (load as PerformanceNavigationTiming).responseStatus >= 400;
}

/** Undefined when the browser shows its own error page, which is cross-origin. */
function currentUrl(frame: HTMLIFrameElement | null): string | undefined {
  try {
    return frame?.contentWindow?.location.href;
  } catch {
    return undefined;
  }
}
