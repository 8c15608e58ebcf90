import type { Cloud } from 'local-cloud/cloud';
import { GATEWAY_PREFIX } from 'local-cloud/gateway';
import type { CloudResponse } from 'local-cloud/response';
import type { Engine } from '../engine';
import { type Modules, stub } from './module';
import type { System } from './system';

/** Connects the phone to the local cloud: through the gateway at `origin`, or else under the real host names. */
export function installNetwork(engine: Engine, system: System, cloud: Cloud, origin?: string) {
  const prefix = origin ? origin + GATEWAY_PREFIX : 'https://';

  let connection = { type: 'wifi', isConnected: true, details: {} };

  const modules: Modules = { RNCNetInfo: stub({ getCurrentState: () => engine.async(() => connection) }) };

  return {
    modules,
    /** Changes what the operating system reports. Requests still arrive, unless the cloud is disturbed. */
    setConnectionType(type: 'wifi' | 'none') {
      connection = { ...connection, type, isConnected: type !== 'none' };
      system.emit('netInfo.networkStatusDidChange', connection);
    },
    /** The address under which the phone reaches one that the cloud names in a link or a redirect. */
    reachable: (url: string) => url.replace(/^https:\/\//, prefix),
    async send(
      method: string,
      url: string,
      headers: Record<string, string>,
      body: Buffer = Buffer.alloc(0),
    ): Promise<CloudResponse> {
      if (!url.startsWith(prefix)) {
        const error = new Error(`${method} ${url} does not lead to the local cloud at ${prefix}.`);
        engine.report(error);
        throw error;
      }
      const target = new URL(`https://${url.slice(prefix.length)}`);
      target.hash = '';
      return cloud.handle({ method, url: target, headers, body });
    },
  };
}

export type Network = ReturnType<typeof installNetwork>;
