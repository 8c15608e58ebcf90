import type { IncomingMessage, ServerResponse } from 'node:http';
import { type Cloud, ConnectionCutError } from './cloud';

/** The path prefix under which the app's server proxies the cloud's hosts: `/cloud/HOST/PATH`. */
export const GATEWAY_PREFIX = '/cloud/';

/** Handles a request under `GATEWAY_PREFIX`. Returns false for any other request. */
export function handleGatewayRequest(
  cloud: Cloud,
  request: IncomingMessage,
  response: ServerResponse,
): boolean {
  if (!request.url?.startsWith(GATEWAY_PREFIX)) return false;
  forward(cloud, request, response).catch((error) => {
    if (!(error instanceof ConnectionCutError || request.destroyed)) console.error(error);
    response.destroy();
  });
  return true;
}

async function forward(cloud: Cloud, request: IncomingMessage, response: ServerResponse) {
  const chunks: Buffer[] = [];
  for await (const chunk of request) chunks.push(chunk);
  const { status, headers, body, bytes } = await cloud.handle({
    method: request.method as string,
    url: new URL(`https://${request.url?.slice(GATEWAY_PREFIX.length)}`),
    headers: Object.fromEntries(
      Object.entries(request.headers).map(([name, value]) => [name, String(value)]),
    ),
    body: Buffer.concat(chunks),
  });
  const { location } = headers;
  response.writeHead(status, {
    'cache-control': 'no-store',
    ...headers,
    // Redirects and links name the real hosts, so they are rewritten to stay on the gateway.
    ...(location && { location: location.replace(/^https:\/\//, GATEWAY_PREFIX) }),
  });
  const isPage = headers['content-type']?.startsWith('text/html') && typeof body === 'string';
  response.end(
    isPage ? body.replace(/((?:href|action|src)=["']?)https:\/\//g, `$1${GATEWAY_PREFIX}`) : bytes,
  );
}
