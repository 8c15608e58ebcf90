/*
 * Builds waiter classes at run time from an operation table and a map of states. The types compute
 * the method names a caller sees, while the loop in `defineWaiter` puts the real methods on the
 * prototype, so both must derive the same names. A state method polls a get operation; a
 * work-request method calls its operation once and then polls the work request. Both take their
 * clients and configuration from the instance they are called on.
 */
import type { ModelRecord } from './models';
import {
  type Has,
  type OperationRequest,
  type OperationResponse,
  type OperationRows,
  type Property,
  type Reads,
  readsOf,
} from './operations';
import {
  genericTerminalConditionWaiter,
  genericWaiter,
  pollWorkRequest,
  type WaiterConfiguration,
  type WorkRequestClient,
  waitForWorkRequest,
} from './polling';
import { lowerFirst, upperFirst } from './words';

/**
 * Maps a get operation to its resource's terminal state, or to null if it has none. The key `getX.field`
 * waits on `field` instead of `lifecycleState`.
 */
type States = { readonly [getOperation: string]: string | null };

/**
 * The compile-time side of the `hxr-work-request-id` test in the loop below.
 * `launchInstanceConfiguration` becomes `forLaunchInstanceConfiguration`; mapping a name to
 * `never` drops the operation.
 */
type WorkRequestMethods<Rows> = {
  [Name in keyof Rows as Has<Reads<Rows[Name]>, 'hxr-work-request-id'> extends true
    ? `for${Capitalize<Name & string>}`
    : never]: (request: OperationRequest<Rows[Name]>) => Promise<{
    response: OperationResponse<Rows[Name]>;
    workRequestResponse: { workRequest: ModelRecord };
  }>;
};
/**
 * Cuts the field off a key: `getX.field` gives `getX`, and a key without a dot stays whole.
 */
type Getter<Key> = Key extends `${infer Operation}.${string}` ? Operation : Key;
type StateMethods<Rows, WaitedStates> = {
  /**
   * A key `getX.field` whose row gives `Model` becomes `forModelonField`, with a small "on". The
   * result includes undefined because a 404 can count as reaching the terminal state.
   */
  [Key in keyof WaitedStates as `for${Property<Rows[Getter<Key> & keyof Rows], 'gives'>}${Key extends `${string}.${infer Field}` ? `on${Capitalize<Field>}` : ''}`]: (
    request: OperationRequest<Rows[Getter<Key> & keyof Rows]>,
    // `forWorkRequest` resolves on any final status, even a failure.
    ...targetStates: Key extends 'getWorkRequest' ? [] : string[]
  ) => Promise<OperationResponse<Rows[Getter<Key> & keyof Rows]> | undefined>;
};

// biome-ignore lint/suspicious/noExplicitAny: a client's methods are generated from its rows
type AnyClient = any;

/**
 * With `workRequests`, each operation that starts a work request gets a method that waits for it. Those
 * methods need a work-request client.
 */
export function defineWaiter<Rows extends object, const WaitedStates extends States>(
  operations: Rows,
  options: { workRequests: true; states: WaitedStates },
): new (
  client: object,
  workRequestClient?: WorkRequestClient,
  config?: WaiterConfiguration,
) => WorkRequestMethods<Rows> & StateMethods<Rows, WaitedStates>;
export function defineWaiter<Rows extends object, const WaitedStates extends States>(
  operations: Rows,
  options: { states: WaitedStates },
): new (
  client: object,
  config?: WaiterConfiguration,
) => StateMethods<Rows, WaitedStates>;
export function defineWaiter(
  table: object,
  { states, workRequests = false }: { states: States; workRequests?: boolean },
): unknown {
  // Each call of `defineWaiter` creates its own class, so methods added to one service's prototype
  // don't appear on another's.
  class Waiter {
    readonly workRequestClient?: WorkRequestClient;
    readonly config?: WaiterConfiguration;

    constructor(
      readonly client: AnyClient,
      ...rest: unknown[]
    ) {
      // `shift` removes the work-request client even when it was passed as undefined, so `rest[0]`
      // is the configuration under both constructor signatures.
      if (workRequests) this.workRequestClient = rest.shift() as WorkRequestClient;
      this.config = rest[0] as WaiterConfiguration;
    }
  }
  type Method = (this: Waiter, request: object, ...targetStates: string[]) => Promise<unknown>;

  const workRequestMethod = (operation: string): Method =>
    async function (request) {
      const client = this.workRequestClient;
      // Check before calling: otherwise the operation would take effect and still be reported as failed.
      if (!client)
        throw new Error(`To wait for ${operation}, create the waiters with a work-request client.`);
      // Sent once through the waiter's main client; only the polling that follows goes through the
      // work-request client.
      const response = await this.client[operation](request);
      return {
        response,
        workRequestResponse: await waitForWorkRequest(this.config, client, response.hxrWorkRequestId),
      };
    };

  // `key` is the response property that holds the model and `field` the state within it. For
  // `getInstancePool` these are `instancePool` and `lifecycleState`.
  const stateMethod = (operation: string, key: string, field: string, terminal: string | null): Method =>
    async function (request, ...targetStates) {
      // Here the waiter's main client does the polling, and the target states are ignored in
      // favour of the fixed final statuses.
      if (operation === 'getWorkRequest')
        return pollWorkRequest(this.config, this.client, request as { workRequestId: string });
      const get = () => this.client[operation](request);
      // A response without the model yields undefined, which matches no target, so polling
      // continues.
      const isReached = (response: ModelRecord) => targetStates.includes(response[key]?.[field]);
      // A 404 resolves only if the terminal state is among the targets. Someone waiting for
      // another state gets the error, since a missing resource won't reach it.
      return terminal === null
        ? genericWaiter(this.config, get, isReached)
        : genericTerminalConditionWaiter(this.config, get, isReached, targetStates.includes(terminal));
    };

  const methods = Waiter.prototype as unknown as { [name: string]: Method };
  // One get operation can have several entries, for example `getX` and `getX.field`, so each maps
  // to a list and gets a method per entry.
  const statesByOperation = new Map<string, { field?: string; terminal: string | null }[]>();
  for (const [key, terminal] of Object.entries(states)) {
    const [getter = '', field] = key.split('.');
    statesByOperation.set(getter, [...(statesByOperation.get(getter) ?? []), { field, terminal }]);
  }
  // The table drives the loop, so a state whose operation isn't in the table produces no method.
  for (const [operation, row] of Object.entries(table as OperationRows)) {
    if (workRequests && /\bhxr-work-request-id\b/.test(readsOf(row))) {
      methods[`for${upperFirst(operation)}`] = workRequestMethod(operation);
    }
    for (const { field, terminal } of statesByOperation.get(operation) ?? []) {
      const { gives: model = '' } = row;
      // Must stay in step with the key in `StateMethods`; otherwise the compiler would accept a
      // method that doesn't exist at run time.
      const name = `for${model}${field ? `on${upperFirst(field)}` : ''}`;
      methods[name] = stateMethod(operation, lowerFirst(model), field ?? 'lifecycleState', terminal);
    }
  }
  return Waiter;
}
