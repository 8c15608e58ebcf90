/*
 * Turns the arguments of `fetch` into the cloud's request shape and the cloud's answer into a
 * `Response`. The answer races the abort signal, so aborting rejects the call even while the cloud
 * is still busy.
 */
import type { Cloud } from './cloud';

/** A `fetch` that calls the cloud in-process, without an HTTP server. */
export const directFetch =
  (cloud: Cloud): typeof fetch =>
  async (input, init) => {
    const request = new Request(input, init);
    const response = cloud.handle({
      method: request.method,
      url: new URL(request.url),
      headers: Object.fromEntries(request.headers),
      body: Buffer.from(await request.arrayBuffer()),
    });
    const { signal } = request;
    const aborted = new Promise<never>((_, reject) => {
      signal.addEventListener('abort', () => reject(signal.reason));
    });
    const { status, headers, bytes } = await Promise.race([response, aborted]);
    // `Response` throws if a 204 or 304 has a body, even one of zero bytes.
    const empty = status === 204 || status === 304;
    return new Response(empty ? null : new Uint8Array(bytes), { status, headers });
  };
