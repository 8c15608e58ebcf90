/** The door for plain Node: the development server and the benchmarks. */
import type { IncomingMessage, ServerResponse } from 'node:http';
import { throughGateway } from './gateway';
import { newCloud } from './services';

export { keptAccounts } from './keptAccounts';
export { people } from './people';
export { resourcesOf } from './resources';
export { serve } from './serve';
export { setFeatureFlags } from './services/configuration';
export { newCloud };

type Respond = (request: IncomingMessage, response: ServerResponse, next: unknown) => void;

/** Lets a server answer for a cloud as well. */
export function withCloud(respond: Respond): Respond {
  const cloud = newCloud();
  return (request, response, next) => {
    if (!throughGateway(cloud, request, response)) respond(request, response, next);
  };
}
