import { mkdirSync, writeFileSync } from 'node:fs';
import type { Cloud } from 'local-cloud/cloud';
import { serve } from 'local-cloud/serve';
import { newCloud } from 'local-cloud/services';
import { type Browser, type BrowserContext, chromium, type Page } from 'playwright-core';
import { expectAccessible } from './accessibility';

export type App = {
  /** The app on a phone-sized page. */
  page: Page;
  /** The local cloud that it talks to. */
  cloud: Cloud;
  /** What the page wrote to its console, errors included. */
  log: string[];
  /** Saves a screenshot as e2e/shots/NAME.png, and fails unless the page is accessible. */
  shot(name: string): Promise<void>;
};

export type AppOptions = {
  /** A cloud prepared for this test. */
  cloud?: Cloud;
  /** Initial entries of the key-value store, and of the secure store (`vault`). */
  stored?: Record<string, unknown>;
  vault?: Record<string, { username: string; password: string }>;
  width?: number;
  height?: number;
  /** The exported bundle to open. */
  bundle?: 'web' | 'web-dev';
};

type Opened = App & { context: BrowserContext; server: Awaited<ReturnType<typeof serve>> };

let browser: Promise<Browser> | undefined;
let opened: Opened[] = [];

/** Opens the exported app in a fresh browser context with its own local cloud. Both close after the test. */
export async function openApp({
  cloud = newCloud(),
  stored = {},
  vault = {},
  width = 390,
  height = 844,
  bundle = 'web',
}: AppOptions = {}) {
  browser ??= chromium.launch({
    executablePath: process.env.CHROMIUM,
    // Desktop browsers have scroll bars, which take up room.
    ignoreDefaultArgs: ['--hide-scrollbars'],
    args: [
      '--disable-quic',
      '--disable-background-networking',
      '--host-resolver-rules=MAP * ~NOTFOUND, EXCLUDE 127.0.0.1',
    ],
  });
  const server = await serve(`dist/${bundle}`, cloud);
  const entries = (prefix: string, texts: Record<string, unknown>) =>
    Object.entries(texts).map(([name, value]) => ({ name: prefix + name, value: JSON.stringify(value) }));
  const localStorage = [...entries('store/', stored), ...entries('vault/', vault)];
  const context = await (await browser).newContext({
    storageState: { cookies: [], origins: [{ origin: server.origin, localStorage }] },
    viewport: { width, height },
    deviceScaleFactor: 2,
    hasTouch: true,
    locale: 'en-US',
    timezoneId: 'Europe/Berlin',
  });
  context.setDefaultTimeout(20_000);
  // Without an answer on the bundler's sockets, the development bundle keeps reloading.
  if (bundle === 'web-dev') await context.routeWebSocket(/\/(hot|message)$/, () => {});
  const page = await context.newPage();
  const log: string[] = [];
  page.on('console', (message) => log.push(`${message.type()}: ${message.text()}`));
  page.on('pageerror', (error) => log.push(`uncaught: ${error.stack}`));

  const shot = async (name: string) => {
    // A toast slides in from above the window.
    await page.waitForFunction(() =>
      [...document.querySelectorAll('[role=alert]')].every(
        (toast) => new DOMMatrix(getComputedStyle(toast).transform).f === 0,
      ),
    );
    // `disabled` fast-forwards running animations to their end.
    await page.screenshot({ path: `e2e/shots/${name}.png`, animations: 'disabled' });
    await expectAccessible(page, name);
  };
  const app: Opened = { page, cloud, log, shot, context, server };
  opened.push(app);

  await page.goto(server.origin);
  return app as App;
}

Object.assign(globalThis, {
  async saveFailureArtifacts(name: string) {
    mkdirSync('e2e/shots/failed', { recursive: true });
    for (const [index, { page, log, cloud }] of opened.entries()) {
      const path = `e2e/shots/failed/${name.replace(/\W+/g, '-')}${index || ''}`;
      await page.screenshot({ path: `${path}.png` }).catch(() => {});
      const requests = cloud.requests.map(({ method, url }) => `${method} ${url}`);
      writeFileSync(`${path}.txt`, [page.url(), '', ...log, '', ...requests, ''].join('\n'));
      process.stderr.write(`Screenshot: ${path}.png, console and requests: ${path}.txt\n`);
    }
  },
});

afterEach(async () => {
  const apps = opened;
  opened = [];
  await Promise.all(
    apps.map(async ({ context, server }) => {
      await context.close();
      await server.close();
    }),
  );
});

afterAll(async () => (await browser)?.close());
