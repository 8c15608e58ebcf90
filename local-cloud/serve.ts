/*
 * Runs one HTTP server that offers each request to the cloud gateway first and otherwise answers
 * with a file from the exported app.
 */
import { readFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { extname, join, normalize } from 'node:path';
import type { Cloud } from './cloud';
import { handleGatewayRequest } from './gateway';

const contentTypes: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.json': 'application/json',
  '.png': 'image/png',
  '.ttf': 'font/ttf',
};

/** Serves an exported app and the cloud gateway on a free loopback port. */
export async function serve(folder: string, cloud: Cloud) {
  const server = createServer((request, response) => {
    if (handleGatewayRequest(cloud, request, response)) return;
    const { pathname } = new URL(request.url ?? '/', 'http://localhost');
    const file = pathname === '/' ? '/index.html' : normalize(decodeURIComponent(pathname));
    try {
      // Reading throws for a missing file and also for a folder, and both end as 404.
      const content = readFileSync(join(folder, file));
      response.writeHead(200, { 'content-type': contentTypes[extname(file)] ?? 'application/octet-stream' });
      response.end(content);
    } catch {
      response.writeHead(404).end();
    }
  });
  // Port 0 lets the system choose a free port, which `address()` can report only once the server
  // listens.
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  return {
    origin: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    async close() {
      // Open keep-alive connections would otherwise delay the callback of `close`.
      server.closeAllConnections();
      await new Promise((resolve) => server.close(resolve));
    },
  };
}
