import { appOrigin } from './origin';

/**
 * The app speaks of the cloud's real hosts over HTTPS. On a desk and in tests a gateway may stand in for them:
 * the setting EXPO_PUBLIC_GATEWAY, an address or a path on the server that the app came from. Then
 * `https://HOST/PATH` goes to `GATEWAY/HOST/PATH`, and every address reported back is the original one.
 */
const setting = process.env.EXPO_PUBLIC_GATEWAY;
const gateway = setting && new URL(`${setting}/`, appOrigin()).href;

/** Where a request for this address is sent. */
export function toGateway(url: string): string {
  return gateway && url.startsWith('https://') ? gateway + url.slice('https://'.length) : url;
}

/** The address that was meant by one of the gateway's. */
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
    // A browser can't stream a request's body to a plain HTTP server, so it goes out in one piece.
    const body = /^(GET|HEAD)$/i.test(method) ? undefined : await request.arrayBuffer();
    const response = await send(toGateway(url), { method, headers, body, signal, redirect });
    return Object.defineProperty(response, 'url', { value: fromGateway(response.url) });
  };
}
