import { Constants, composeRequest, composeResponse, ObjectSerializer } from './compose';
import { NotSentError } from './errors';
import { endpointTemplate, type Region, serviceEndpoint } from './hosts';
import {
  type AuthenticationDetailsProvider,
  type Circuit,
  CircuitBreaker,
  DefaultRequestSigner,
  FetchHttpClient,
  type HttpClient,
  isRegionProvider,
  utils,
} from './http';
import { LOG, type Logger } from './log';
import type { Codecs, ModelRecord } from './models';
import {
  isPaged,
  type OperationRow,
  type OperationRows,
  type Operations,
  type Pagers,
  type Plan,
  planOf,
  readBody,
} from './operations';
import {
  copyForPaging,
  genericPaginateRecords,
  genericPaginateResponses,
  type PageRequest,
  type PageResponse,
  paginateRecords,
  paginateResponses,
} from './pagers';
import {
  GenericRetrier,
  KyrSdkDefaultRetryConfiguration,
  NoRetryConfigurationDetails,
  type RetryConfiguration,
} from './retry';
import { headerField, lowerFirst } from './words';

// biome-ignore lint/suspicious/noExplicitAny: a client's methods are generated from its rows
type AnyClient = any;

export interface ClientParams {
  authenticationDetailsProvider?: AuthenticationDetailsProvider;
  httpClient?: HttpClient;
}
export interface ClientConfiguration {
  retryConfiguration?: RetryConfiguration;
  circuitBreaker?: { circuit: Circuit };
}

interface ClientRow {
  readonly name: string;
  /** The first label of the service's host name. */
  readonly host: string;
  /** The API version path, which goes before every operation's path. */
  readonly version: string;
  readonly models: object;
  /** "default": operations retry by `KyrSdkDefaultRetryConfiguration` unless the caller passes a policy. */
  readonly retry?: 'default';
  /** False for a client without region setters: the caller sets `endpoint`. */
  readonly regions?: false;
}

interface CommonMembers {
  /** The setter appends the version path, and the getter returns the result. */
  endpoint: string;
  readonly logger: Logger | undefined;
}
interface RegionSetters {
  set region(region: Region | undefined);
  set regionId(regionId: string | undefined);
}
interface WaiterFactory<Args extends unknown[], Waiter> {
  createWaiters(...args: Args): Waiter;
  getWaiters(): Waiter;
}
type WaiterClass<Args extends unknown[], Waiter> = new (client: object, ...args: Args) => Waiter;

export function defineClient<
  Rows extends object,
  Args extends unknown[] = never,
  Waiter = never,
  const Row extends ClientRow = ClientRow,
>(
  operations: Rows,
  client: Row & { readonly waiter?: WaiterClass<Args, Waiter> },
): {
  new (
    params: ClientParams,
    configuration?: ClientConfiguration,
  ): CommonMembers &
    (Row extends { readonly regions: false } ? unknown : RegionSetters) &
    ([Waiter] extends [never] ? unknown : WaiterFactory<Args, Waiter>) &
    Operations<Rows> &
    Pagers<Rows>;
  readonly serviceEndpointTemplate: string;
  readonly endpointServiceName: '';
};
export function defineClient(table: object, row: Definition): unknown {
  class Client implements State {
    _endpoint = '';
    _defaultHeaders = {};
    _circuitBreaker: Circuit | null = null;
    _clientConfiguration?: ClientConfiguration;
    _httpClient: HttpClient;

    constructor(params: ClientParams, configuration?: ClientConfiguration) {
      const provider = params.authenticationDetailsProvider;
      const signer = provider ? new DefaultRequestSigner(provider) : null;
      if (configuration) {
        this._clientConfiguration = configuration;
        this._circuitBreaker = configuration.circuitBreaker?.circuit ?? null;
      }
      const isCircuitWanted = !this._circuitBreaker && utils.isCircuitBreakerSystemEnabled(configuration);
      if (isCircuitWanted && (row.regions === false || CircuitBreaker.DefaultCircuitBreakerOverriden)) {
        this._circuitBreaker = new CircuitBreaker().circuit;
      }
      this._httpClient = params.httpClient ?? new FetchHttpClient(signer, this._circuitBreaker);
      if (provider && isRegionProvider(provider) && row.regions !== false) {
        const region = provider.getRegion?.();
        if (region) (this as AnyClient).region = region;
      }
    }
  }
  Object.defineProperty(Client, 'name', { value: row.name });
  Object.defineProperty(Client, 'serviceEndpointTemplate', { get: () => endpointTemplate(row.host) });
  Object.defineProperty(Client, 'endpointServiceName', { value: '' });

  const members = commonMembersOf(row);
  const operations = table as OperationRows;
  for (const [operation, operationRow] of Object.entries(operations)) {
    let plan: Plan | undefined;
    members[operation] = function (request) {
      plan ??= planOf(operation, operationRow, row.models as { [model: string]: Codecs });
      return call(this, row, plan, request);
    };
    if (isPaged(operationRow)) Object.assign(members, pagersOf(operation, operationRow));
  }
  // Adding hundreds of members to the class's own prototype takes fifty times as long.
  Object.setPrototypeOf(Client.prototype, members);

  tables.set(Client, { row, operations });
  return Client;
}

type Definition = ClientRow & { readonly waiter?: WaiterClass<unknown[], unknown> };

interface State {
  _endpoint: string;
  _defaultHeaders: { [header: string]: string };
  _clientConfiguration?: ClientConfiguration;
  _httpClient: HttpClient;
  _waiters?: unknown;
}
type Members = {
  [name: string]: (this: State & CommonMembers, request: { [field: string]: ModelRecord }) => unknown;
};

/** The members that a client has besides its operations. */
function commonMembersOf({ name, host, version, regions, waiter }: Definition): Members {
  const members: CommonMembers & ThisType<State & CommonMembers> = {
    get endpoint() {
      return this._endpoint;
    },
    set endpoint(endpoint) {
      this._endpoint = endpoint + version;
      this.logger?.info(`${name} endpoint set to ${this._endpoint}`);
    },
    get logger() {
      return LOG.logger;
    },
  };

  if (regions !== false) {
    const setRegionId = function (this: State & CommonMembers, regionId: string | undefined) {
      // Screens may pass no region yet. The `endpoint` setter would then store a bare version path.
      if (regionId) this.endpoint = serviceEndpoint(host, regionId);
      else this._endpoint = '';
    };
    const setRegion = function (this: State & CommonMembers, region: Region | undefined) {
      setRegionId.call(this, region?._regionId);
    };
    Object.defineProperty(members, 'region', { configurable: true, set: setRegion });
    Object.defineProperty(members, 'regionId', { configurable: true, set: setRegionId });
  }

  const waiterFactory = {
    createWaiters(this: State, ...args: unknown[]) {
      this._waiters = waiter && new waiter(this, ...args);
      return this._waiters;
    },
    getWaiters(this: State) {
      if (!this._waiters) throw new Error('Waiters do not exist. Please create waiters.');
      return this._waiters;
    },
  };
  return (waiter ? Object.assign(members, waiterFactory) : members) as unknown as Members;
}

const nextPageOf = (response: PageResponse) => response.hxrNextPage;
const setPage = (request: PageRequest, token: string) => {
  request.page = token;
};

function pagersOf(operation: string, { gives = '', records: member }: OperationRow): Members {
  const [, verb, rest] = /^([a-z]+)(.*)$/.exec(operation) ?? [];
  const records: Members[string] = function (this: AnyClient, given) {
    const request = copyForPaging(given);
    const list = (page: object) => this[operation](page);
    if (!member) return paginateRecords(request, list);
    const recordsOf = (response: ModelRecord) => response[lowerFirst(gives)]?.[member] ?? [];
    return genericPaginateRecords(request, list, nextPageOf, setPage, recordsOf);
  };
  const responses: Members[string] = function (this: AnyClient, given) {
    const request = copyForPaging(given);
    const list = (page: object) => this[operation](page);
    return member
      ? genericPaginateResponses(request, list, nextPageOf, setPage)
      : paginateResponses(request, list);
  };
  return {
    [`${verb}All${rest}`]: records,
    [`${verb}All${rest}Responses`]: responses,
    [`${operation}RecordIterator`]: records,
    [`${operation}ResponseIterator`]: responses,
  };
}

/** Runs one operation. Any failure rejects the promise with the original error. */
async function call(
  client: State & CommonMembers,
  { name, retry }: ClientRow,
  plan: Plan,
  request: { [field: string]: ModelRecord },
): Promise<unknown> {
  const { logger } = client;
  logger?.debug(`Calling operation ${name}#${plan.operation}.`);
  if (!/^https?:/.test(client._endpoint))
    throw new NotSentError(`${name} needs a region, or an endpoint that starts with https://.`);

  const pathParams: { [placeholder: string]: unknown } = {};
  for (const field of plan.pathFields) pathParams[`{${field}}`] = request[field];
  const queryParams: { [name: string]: unknown } = {};
  for (const field of plan.query) queryParams[field] = request[field];
  const { body, responseBody } = plan;
  const headerParams: { [header: string]: unknown } = body?.isRaw
    ? {}
    : { 'Content-Type': Constants.APPLICATION_JSON };
  for (const { header, field } of plan.requestHeaders) headerParams[header] = request[field];

  const retrier = GenericRetrier.createPreferredRetrier(
    client._clientConfiguration?.retryConfiguration,
    request.retryConfiguration,
    retry ? KyrSdkDefaultRetryConfiguration : NoRetryConfigurationDetails,
  );
  if (logger) retrier.logger = logger;

  const value = body && request[body.field];
  const httpRequest = await composeRequest({
    // A caller's endpoint may end in a slash, before the version path or the operation's.
    baseEndpoint: client._endpoint.replace(/([^:/])\/+(?=\/|$)/g, '$1'),
    defaultHeaders: client._defaultHeaders,
    path: plan.path,
    method: plan.method,
    bodyContent: body && !body.isRaw ? ObjectSerializer.serialize(value, body.model, body.encode) : value,
    pathParams,
    headerParams,
    queryParams,
  });
  const response = await retrier.makeServiceCall(client._httpClient, httpRequest);
  return composeResponse({
    responseObject: headerGroups(response, plan.headerPrefixes),
    ...(responseBody && { ...responseBody, body: await readBody(response, responseBody.kind) }),
    responseHeaders: plan.responseHeaders.map(({ header, key, dataType }) => ({
      value: response.headers.get(header),
      key,
      dataType,
    })),
  });
}

/** For each prefix, the response headers that start with it, keyed by their full names. */
function headerGroups(response: Response, prefixes: string[]): { [field: string]: unknown } {
  const groups: { [field: string]: unknown } = {};
  for (const prefix of prefixes) {
    const group: { [header: string]: string } = {};
    response.headers.forEach((text, header) => {
      if (header.startsWith(prefix)) group[header] = text;
    });
    groups[headerField(prefix.slice(0, -1))] = group;
  }
  return groups;
}

const tables = new WeakMap<object, { row: ClientRow; operations: OperationRows }>();

export interface Route {
  operation: string;
  host: string;
  method: string;
  /** With the version path; each `{placeholder}` stands for one segment. */
  path: string;
  row: OperationRow;
}

/** The method and path of each of a client's operations. The local cloud builds its routes from them. */
export function routesOf(client: object): Route[] {
  const { row, operations } = tables.get(client) ?? {};
  return Object.entries(operations ?? {}).map(([operation, operationRow]) => {
    const [method = '', path = ''] = operationRow.at.split(' ');
    return { operation, host: row?.host ?? '', method, path: `${row?.version}${path}`, row: operationRow };
  });
}
