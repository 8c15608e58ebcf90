import { SecondLevelDomain } from 'src/foundation/settings';
import { routesOf } from 'src/sdk/common';
import type { Handler, Service } from './cloud';
import { signed } from './signature';

/** A service that answers by the same rows as the app's client asks. Its handlers bear the operations' names. */
export function sdkService<Client extends object>(
  Client: new (...args: never[]) => Client,
  handlers: { [Operation in keyof Client]?: Handler },
): Service {
  const answered = routesOf(Client).filter(({ operation }) => operation in handlers);
  return {
    host: `${answered[0]?.host}.{region}.${SecondLevelDomain}`,
    guard: signed,
    routes: Object.fromEntries(
      answered.map(({ operation, method, path }) => [
        `${method} ${path}`,
        handlers[operation as keyof Client] as Handler,
      ]),
    ),
  };
}
