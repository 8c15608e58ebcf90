import type { IncomingMessage, ServerResponse } from 'node:http';
import { type Cloud, ConnectionCut } from './cloud';

/** Where a server of the app answers for the cloud's hosts: `/cloud/HOST/PATH`. */
export const MOUNT = '/cloud/';

/** Hands a request under the mount to the cloud. False when it is meant for somebody else. */
export function throughGateway(cloud: Cloud, request: IncomingMessage, response: ServerResponse): boolean {
  if (!request.url?.startsWith(MOUNT)) return false;
  answer(cloud, request, response).catch((error) => {
    if (!(error instanceof ConnectionCut || request.destroyed)) console.error(error);
    response.destroy();
  });
  return true;
}

async function answer(cloud: Cloud, request: IncomingMessage, response: ServerResponse) {
  const chunks: Buffer[] = [];
  for await (const chunk of request) chunks.push(chunk);
  const { status, headers, body, bytes } = await cloud.answer({
    method: request.method as string,
    url: new URL(`https://${request.url?.slice(MOUNT.length)}`),
    headers: Object.fromEntries(
      Object.entries(request.headers).map(([name, value]) => [name, String(value)]),
    ),
    body: Buffer.concat(chunks),
  });
  const { location } = headers;
  response.writeHead(status, {
    'cache-control': 'no-store',
    ...headers,
    // Pages speak of real hosts too, and a browser would go there.
    ...(location && { location: location.replace(/^https:\/\//, MOUNT) }),
  });
  const isPage = headers['content-type']?.startsWith('text/html') && typeof body === 'string';
  response.end(isPage ? body.replace(/((?:href|action|src)=["']?)https:\/\//g, `$1${MOUNT}`) : bytes);
}
