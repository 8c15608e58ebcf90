import type { Engine } from '../engine';
import { type Modules, type OS, stub } from './module';
import type { Network } from './network';
import type { View, Views } from './views';

/** Web views that load pages, follow redirects and links, and keep cookies. They run no scripts. */
export function installWebViews(
  engine: Engine,
  os: OS,
  views: Views,
  network: Network,
  cookies: Map<string, string>,
) {
  const sources = new Map<number, string>();
  const pages = new Map<number, string>();
  const decisions: ((mayLoad: boolean) => void)[] = [];
  let shown: View[] = [];

  async function get(url: string) {
    const cookie = [...cookies].map((pair) => pair.join('=')).join('; ');
    const answer = await network.send('GET', url, { cookie });
    const [, name, value] = answer.headers['set-cookie']?.match(/^([^=]+)=([^;]*)/) ?? [];
    if (name && value) cookies.set(name, value);
    else if (name) cookies.delete(name);
    return answer;
  }

  /** iOS asks the app about each frame. Returns the page without those that it refuses. */
  async function withFrames(view: View, html: string): Promise<string> {
    let page = html;
    for (const [frame, url] of html.matchAll(/<iframe src="([^"]+)".*?<\/iframe>/g)) {
      const mayLoad = await new Promise<boolean>((resolve) => {
        const lockIdentifier = decisions.push(resolve) - 1;
        views.emit(view, 'topShouldStartLoadWithRequest', { url, lockIdentifier });
      });
      if (!mayLoad) page = page.replace(frame, '');
    }
    return page;
  }

  async function load(view: View, url: string): Promise<void> {
    pages.delete(view.tag);
    // iOS reports every address that it is about to load, Android only the one at which it arrives.
    if (os === 'ios') views.emit(view, 'topLoadingStart', { url });
    const answer = await get(url).catch(() => undefined);
    if (!answer)
      return views.emit(view, 'topLoadingError', { url, code: -1, description: 'Connection lost' });
    // A redirect keeps the fragment.
    if (answer.headers.location)
      return load(view, network.reachable(answer.headers.location) + (/#.*/.exec(url)?.[0] ?? ''));
    if (os === 'android') views.emit(view, 'topLoadingStart', { url });
    if (answer.status >= 400) views.emit(view, 'topHttpError', { url, statusCode: answer.status });
    const html = answer.bytes.toString();
    pages.set(view.tag, os === 'ios' ? await withFrames(view, html) : html);
    // On iOS, the first layout; on Android, nothing may show yet.
    views.emit(view, 'topLoadingProgress', { url, progress: 0.6 });
    for (const [, image = ''] of html.matchAll(/<img src="([^"]+)"/g)) await get(network.reachable(image));
    views.emit(view, 'topLoadingFinish', { url });
  }

  views.onCommit((all) => {
    shown = all.filter(({ type }) => type === 'RNCWebView');
    for (const view of shown) {
      const { uri } = view.props.newSource as { uri: string };
      if (sources.get(view.tag) === uri) continue;
      sources.set(view.tag, uri);
      void engine.async(() => load(view, uri));
    }
  });

  const modules: Modules = {
    RNCWebViewModule: stub({
      shouldStartLoadWithLockIdentifier: (mayLoad: boolean, lockIdentifier: number) =>
        decisions[lockIdentifier]?.(mayLoad),
    }),
    CookieManager: { clearAllStores: () => engine.async(() => cookies.clear()) },
  };

  return {
    modules,
    /** The system ends the process that renders the pages, so their views stay blank. */
    endProcess() {
      pages.clear();
      const event = os === 'ios' ? 'topContentProcessDidTerminate' : 'topRenderProcessGone';
      for (const view of shown) views.emit(view, event);
    },
    /** Returns false when the view shows no page with such a link. */
    followLink(view: View, text: string): boolean {
      const links = pages.get(view.tag)?.matchAll(/<a href="([^"]+)">([^<]*)</g) ?? [];
      const href = [...links].find((link) => link[2] === text)?.[1];
      if (href) void engine.async(() => load(view, network.reachable(href.replaceAll('&#38;', '&'))));
      return href !== undefined;
    },
  };
}
