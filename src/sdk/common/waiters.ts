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
  isWorkRequestOver,
  type WaiterConfiguration,
  type WorkRequestClient,
  waitForWorkRequest,
} from './polling';
import { lowerFirst, upperFirst } from './words';

/** Get operation, with the waited field where a resource has two of them, to the wire text of its terminal state, or null. */
type States = { readonly [getOperation: string]: string | null };

type WorkRequestWaits<Rows> = {
  [Name in keyof Rows as Has<Reads<Rows[Name]>, 'hxr-work-request-id'> extends true
    ? `for${Capitalize<Name & string>}`
    : never]: (request: OperationRequest<Rows[Name]>) => Promise<{
    response: OperationResponse<Rows[Name]>;
    workRequestResponse: { workRequest: ModelRecord };
  }>;
};
type Getter<Key> = Key extends `${infer Operation}.${string}` ? Operation : Key;
type StateWaits<Rows, Waited> = {
  [Key in keyof Waited as `for${Property<Rows[Getter<Key> & keyof Rows], 'gives'>}${Key extends `${string}.${infer Field}` ? `on${Capitalize<Field>}` : ''}`]: (
    request: OperationRequest<Rows[Getter<Key> & keyof Rows]>,
    ...targetStates: string[]
  ) => Promise<OperationResponse<Rows[Getter<Key> & keyof Rows]> | undefined>;
};

// biome-ignore lint/suspicious/noExplicitAny: the engine reaches operations by the names in the rows
type AnyClient = any;

/** With `workRequests`, each operation that starts a work request has a waiter, which needs a client to follow it with. */
export function defineWaiter<Rows extends object, const Waited extends States>(
  operations: Rows,
  options: { workRequests: true; states: Waited },
): new (
  client: object,
  workRequestClient?: WorkRequestClient,
  config?: WaiterConfiguration,
) => WorkRequestWaits<Rows> & StateWaits<Rows, Waited>;
export function defineWaiter<Rows extends object, const Waited extends States>(
  operations: Rows,
  options: { states: Waited },
): new (
  client: object,
  config?: WaiterConfiguration,
) => StateWaits<Rows, Waited>;
export function defineWaiter(
  table: object,
  { states, workRequests = false }: { states: States; workRequests?: boolean },
): unknown {
  class Waiter {
    readonly workRequestClient?: WorkRequestClient;
    readonly config?: WaiterConfiguration;

    constructor(
      readonly client: AnyClient,
      ...rest: unknown[]
    ) {
      if (workRequests) this.workRequestClient = rest.shift() as WorkRequestClient;
      this.config = rest[0] as WaiterConfiguration;
    }
  }
  type Method = (this: Waiter, request: object, ...targetStates: string[]) => Promise<unknown>;

  const followWorkRequest = (operation: string): Method =>
    async function (request) {
      const client = this.workRequestClient;
      // First, or the operation would do its work and then be reported as failed.
      if (!client)
        throw new Error(`To wait for ${operation}, create the waiters with a work-request client.`);
      const response = await this.client[operation](request);
      return {
        response,
        workRequestResponse: await waitForWorkRequest(this.config, client, response.hxrWorkRequestId),
      };
    };

  const awaitState = (operation: string, key: string, field: string, terminal: string | null): Method =>
    async function (request, ...targetStates) {
      const get = () => this.client[operation](request);
      if (operation === 'getWorkRequest') return genericWaiter(this.config, get, isWorkRequestOver);
      const isReached = (response: ModelRecord) => targetStates.includes(response[key]?.[field]);
      return terminal === null
        ? genericWaiter(this.config, get, isReached)
        : genericTerminalConditionWaiter(this.config, get, isReached, targetStates.includes(terminal));
    };

  const methods = Waiter.prototype as unknown as { [name: string]: Method };
  const awaited = new Map<string, { field?: string; terminal: string | null }[]>();
  for (const [key, terminal] of Object.entries(states)) {
    const [getter = '', field] = key.split('.');
    awaited.set(getter, [...(awaited.get(getter) ?? []), { field, terminal }]);
  }
  for (const [operation, row] of Object.entries(table as OperationRows)) {
    if (workRequests && /\bhxr-work-request-id\b/.test(readsOf(row))) {
      methods[`for${upperFirst(operation)}`] = followWorkRequest(operation);
    }
    for (const { field, terminal } of awaited.get(operation) ?? []) {
      const { gives: model = '' } = row;
      const name = `for${model}${field ? `on${upperFirst(field)}` : ''}`;
      methods[name] = awaitState(operation, lowerFirst(model), field ?? 'lifecycleState', terminal);
    }
  }
  return Waiter;
}
