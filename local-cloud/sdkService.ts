import { SecondLevelDomain } from 'src/foundation/settings';
import { routesOf } from 'src/sdk/common';
import type { Handler, Service } from './cloud';
import { requireSignature } from './signature';

/** A service whose host and routes come from an SDK client's table. Its handlers are keyed by operation name. */
export function sdkService<Client extends object>(
  Client: new (...args: never[]) => Client,
  handlers: { [Operation in keyof Client]?: Handler },
): Service {
  const handled = routesOf(Client).filter(({ operation }) => operation in handlers);
  return {
    host: `${handled[0]?.host}.{region}.${SecondLevelDomain}`,
    guard: requireSignature,
    routes: Object.fromEntries(
      handled.map(({ operation, method, path }) => [
        `${method} ${path}`,
        handlers[operation as keyof Client] as Handler,
      ]),
    ),
  };
}
