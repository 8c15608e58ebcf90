import { appOrigin } from './origin';

/**
 * The app always uses the cloud's real HTTPS URLs. In development and tests, EXPO_PUBLIC_GATEWAY (a URL, or a path on
 * the server that served the app) reroutes them: `https://HOST/PATH` is sent to `GATEWAY/HOST/PATH`, and responses
 * report the original URL.
 */
const setting = process.env.EXPO_PUBLIC_GATEWAY;
const gateway = setting && new URL(`${setting}/`, appOrigin()).href;

export function toGateway(url: string): string {
  return gateway && url.startsWith('https://') ? gateway + url.slice('https://'.length) : url;
}

/** The inverse of `toGateway`. */
export function fromGateway(url: string): string {
  return gateway && url.startsWith(gateway) ? `https://${url.slice(gateway.length)}` : url;
}

if (gateway) {
  const send = globalThis.fetch;
  globalThis.fetch = async (input, init) => {
    const url = input instanceof Request ? input.url : String(input);
    if (toGateway(url) === url) return send(input, init);
    const request = new Request(input, init);
    const { method, headers, signal, redirect } = request;
    // Browsers can't stream a request body over HTTP/1.1, so buffer it.
    const body = /^(GET|HEAD)$/i.test(method) ? undefined : await request.arrayBuffer();
    // Without `no-store`, Chromium holds a GET back while an earlier one for the same URL is unanswered.
    const response = await send(toGateway(url), {
      method,
      headers,
      body,
      signal,
      redirect,
      cache: 'no-store',
    });
    return Object.defineProperty(response, 'url', { value: fromGateway(response.url) });
  };
}
