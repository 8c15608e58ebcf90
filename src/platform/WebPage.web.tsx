import { useImperativeHandle, useRef, useState } from 'react';
import { fromGateway, toGateway } from './gateway';
import type { WebPage as Type, WebPageProps } from './WebPage';

/**
 * A frame whose pages come through the gateway, and so from the app's own origin: that is why their
 * addresses can be read here.
 */
function Frame({ ref, url, visible = true, onNavigate, loading, renderError }: WebPageProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  const [load, setLoad] = useState(0);
  const [failed, setFailed] = useState(false);
  const [loaded, setLoaded] = useState(false);

  useImperativeHandle(
    ref,
    () => ({
      reload() {
        setFailed(false);
        setLoad((count) => count + 1);
      },
    }),
    [],
  );

  function report() {
    setLoaded(true);
    const address = addressOf(frame.current);
    if (address) onNavigate?.(fromGateway(address));
    if (!address || (!visible && isRefused(frame.current))) setFailed(true);
  }

  if (failed && renderError) return renderError('The page could not be loaded.');
  const isWaiting = loading !== undefined && !loaded;
  return (
    <>
      {isWaiting && loading}
      <iframe
        key={load}
        ref={frame}
        title="Web page"
        src={toGateway(url)}
        onLoad={report}
        style={{
          flex: 1,
          border: 0,
          width: '100%',
          opacity: visible ? 1 : 0,
          display: isWaiting ? 'none' : undefined,
        }}
      />
    </>
  );
}

export const WebPage = Frame satisfies typeof Type;

function isRefused(frame: HTMLIFrameElement | null): boolean {
  const [load] = frame?.contentWindow?.performance.getEntriesByType('navigation') ?? [];
  return load !== undefined && (load as PerformanceNavigationTiming).responseStatus >= 400;
}

/** Nothing when the browser shows its own error page, which is not ours to read. */
function addressOf(frame: HTMLIFrameElement | null): string | undefined {
  try {
    return frame?.contentWindow?.location.href;
  } catch {
    return undefined;
  }
}
