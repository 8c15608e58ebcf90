import type { CloudResponse } from 'local-cloud/response';
import { type Bytes, type Engine, toBuffer } from '../engine';
import { SharedObject } from './expo';
import type { Modules } from './module';
import type { Network } from './network';

type RequestInit = { method: string; headers: [string, string][] };

/** The native half of Expo's `fetch`. */
export function fetchModules(engine: Engine, network: Network): Modules {
  const received = new WeakMap<object, { url: string; answer: CloudResponse }>();
  const bodyOf = (response: object) => received.get(response)?.answer.bytes ?? Buffer.alloc(0);

  class NativeResponse extends SharedObject {
    get url() {
      return received.get(this)?.url;
    }
    get status() {
      return received.get(this)?.answer.status;
    }
    get statusText() {
      return '';
    }
    get redirected() {
      return false;
    }
    get _rawHeaders() {
      return Object.entries(received.get(this)?.answer.headers ?? {});
    }
    text() {
      return engine.async(() => bodyOf(this).toString());
    }
    arrayBuffer() {
      return engine.async(() => engine.arrayBuffer(bodyOf(this)));
    }
    startStreaming() {
      return engine.async(() => new engine.global.Uint8Array(bodyOf(this)));
    }
    cancelStreaming() {}
  }

  class NativeRequest {
    cancel = () => {};

    constructor(private readonly response: NativeResponse) {}

    start(url: string, { method, headers }: RequestInit, body: Bytes | null) {
      const cancelled = new Promise<undefined>((resolve) => {
        this.cancel = () => resolve(undefined);
      });
      return engine.async(async () => {
        if (body && /^(GET|HEAD)$/.test(method))
          throw new Error(`method ${method} must not have a request body`);
        const fields = Object.fromEntries(headers.map(([name, value]) => [name.toLowerCase(), value]));
        const sent = network.send(method, url, fields, body ? toBuffer(body) : undefined);
        const answer = await Promise.race([sent, cancelled]);
        if (!answer) throw new Error('Fetch request has been canceled');
        received.set(this.response, { url, answer });
      });
    }
  }

  return { ExpoFetchModule: { NativeRequest, NativeResponse } };
}
