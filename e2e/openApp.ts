import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { extname, join, normalize } from 'node:path';
import type { Cloud } from 'local-cloud/cloud';
import { throughGateway } from 'local-cloud/gateway';
import { newCloud } from 'local-cloud/services';
import { type Browser, type BrowserContext, chromium, type Page } from 'playwright-core';

export type App = {
  /** The app on a phone-sized page. */
  page: Page;
  /** The world that it lives in. */
  cloud: Cloud;
  /** What the page wrote to its console, errors included. */
  log: string[];
  /** Keeps a picture of the page as e2e/shots/NAME.png. */
  shot(name: string): Promise<void>;
};

export type World = {
  /** A cloud prepared for this journey. */
  cloud?: Cloud;
  /** Entries of the device's key-value store and of its vault, as earlier runs would have left them. */
  stored?: Record<string, unknown>;
  vault?: Record<string, { username: string; password: string }>;
  width?: number;
};

type Opened = App & { context: BrowserContext; server: Server };

let browser: Promise<Browser> | undefined;
let opened: Opened[] = [];

/** Opens the exported app as a customer's first start would, in a cloud of its own. Closes after the test. */
export async function openApp({ cloud = newCloud(), stored = {}, vault = {}, width = 390 }: World = {}) {
  browser ??= chromium.launch({
    executablePath: process.env.CHROMIUM,
    args: [
      '--disable-quic',
      '--disable-background-networking',
      '--host-resolver-rules=MAP * ~NOTFOUND, EXCLUDE 127.0.0.1',
    ],
  });
  const server = await serve(cloud);
  const context = await (await browser).newContext({
    viewport: { width, height: 844 },
    deviceScaleFactor: 2,
    hasTouch: true,
    locale: 'en-US',
    timezoneId: 'Europe/Berlin',
  });
  context.setDefaultTimeout(20_000);
  const page = await context.newPage();
  const log: string[] = [];
  page.on('console', (message) => log.push(`${message.type()}: ${message.text()}`));
  page.on('pageerror', (error) => log.push(`uncaught: ${error.stack}`));

  const shot = async (name: string) => {
    const path = `e2e/shots/${name}.png`;
    await page.screenshot({ path });
  };
  const app: Opened = { page, cloud, log, shot, context, server };
  opened.push(app);

  const entries = [
    ...Object.entries(stored).map(([key, value]) => [`store/${key}`, JSON.stringify(value)]),
    ...Object.entries(vault).map(([key, value]) => [`vault/${key}`, JSON.stringify(value)]),
  ];
  const origin = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
  if (entries.length) {
    await page.goto(`${origin}/robots.txt`);
    await page.evaluate((pairs) => {
      for (const [key, text] of pairs) localStorage.setItem(key as string, text as string);
    }, entries);
  }
  await page.goto(origin);
  return app as App;
}

const types: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.json': 'application/json',
  '.png': 'image/png',
  '.ttf': 'font/ttf',
};

async function serve(cloud: Cloud): Promise<Server> {
  const server = createServer((request, response) => {
    if (throughGateway(cloud, request, response)) return;
    const { pathname } = new URL(request.url ?? '/', 'http://localhost');
    const file = pathname === '/' ? '/index.html' : normalize(decodeURIComponent(pathname));
    try {
      const content = readFileSync(join('dist/web', file));
      response.writeHead(200, { 'content-type': types[extname(file)] ?? 'application/octet-stream' });
      response.end(content);
    } catch {
      response.writeHead(404).end('Not found');
    }
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  return server;
}

Object.assign(globalThis, {
  async keepEvidence(name: string) {
    mkdirSync('e2e/shots/failed', { recursive: true });
    for (const [index, { page, log, cloud }] of opened.entries()) {
      const path = `e2e/shots/failed/${name.replace(/\W+/g, '-')}${index || ''}`;
      await page.screenshot({ path: `${path}.png` }).catch(() => {});
      const asked = cloud.requests.map(({ method, url }) => `${method} ${url}`);
      writeFileSync(`${path}.txt`, [page.url(), '', ...log, '', ...asked, ''].join('\n'));
      process.stderr.write(`The page as it was: ${path}.png, its console and requests: ${path}.txt\n`);
    }
  },
});

afterEach(async () => {
  const apps = opened;
  opened = [];
  await Promise.all(
    apps.map(async ({ context, server }) => {
      await context.close();
      server.closeAllConnections();
      await new Promise((resolve) => server.close(resolve));
    }),
  );
});

afterAll(async () => (await browser)?.close());
