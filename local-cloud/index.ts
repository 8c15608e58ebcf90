/** The entry point for plain Node: the development server and the benchmarks. */
import type { IncomingMessage, ServerResponse } from 'node:http';
import { handleGatewayRequest } from './gateway';
import { restoreKeys } from './savedKeys';
import { newCloud } from './services';

export { people } from './people';
export { resourcesOf } from './resources';
export { serve } from './serve';
export { setFeatureFlags } from './services/configuration';
export { storedAccounts } from './storedAccounts';
export { newCloud };

type Middleware = (request: IncomingMessage, response: ServerResponse, next: unknown) => void;

const KEYS_FILE = '.cache/local-cloud-keys.json';

/** Wraps the development server's middleware so that it also serves a local cloud. */
export function withCloud(middleware: Middleware): Middleware {
  const cloud = newCloud();
  const saveKeys = restoreKeys(cloud, KEYS_FILE);
  return (request, response, next) => {
    if (handleGatewayRequest(cloud, request, response)) response.once('close', saveKeys);
    else middleware(request, response, next);
  };
}
