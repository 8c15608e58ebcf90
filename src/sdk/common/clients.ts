import { Constants, composeRequest, composeResponse, ObjectSerializer } from './compose';
import { endpointTemplate, type Region, serviceEndpoint } from './hosts';
import {
  type AuthenticationDetailsProvider,
  type Circuit,
  CircuitBreaker,
  DefaultRequestSigner,
  FetchHttpClient,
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
import { paginateRecords, paginateResponses } from './pagers';
import {
  GenericRetrier,
  type HttpClient,
  KyrSdkDefaultRetryConfiguration,
  NoRetryConfigurationDetails,
  type RetryConfiguration,
} from './retry';
import { headerField } from './words';

// biome-ignore lint/suspicious/noExplicitAny: a client's members are known by the names in its rows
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
  /** The service's host label. */
  readonly host: string;
  /** The path in front of every operation's own. */
  readonly version: string;
  readonly models: object;
  /** "default": its operations are repeated by `KyrSdkDefaultRetryConfiguration` unless a caller says otherwise. */
  readonly retry?: 'default';
  /** False where callers give the endpoint themselves. */
  readonly regions?: false;
}

interface Frame {
  /** Reads with the version path; writing appends it. */
  endpoint: string;
  readonly logger: Logger | undefined;
}
interface RegionSetters {
  set region(region: Region | undefined);
  set regionId(regionId: string | undefined);
}
interface Waits<Args extends unknown[], Waiter> {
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
  ): Frame &
    (Row extends { readonly regions: false } ? unknown : RegionSetters) &
    ([Waiter] extends [never] ? unknown : Waits<Args, Waiter>) &
    Operations<Rows> &
    Pagers<Rows>;
  readonly serviceEndpointTemplate: string;
  readonly endpointServiceName: '';
};
export function defineClient(
  table: object,
  row: ClientRow & { readonly waiter?: WaiterClass<unknown[], unknown> },
): unknown {
  const { name, host, version, waiter } = row;
  const models = row.models as { [model: string]: Codecs };
  const defaultRetry = row.retry ? KyrSdkDefaultRetryConfiguration : NoRetryConfigurationDetails;

  class Client {
    _endpoint = '';
    _defaultHeaders: { [header: string]: string } = {};
    _circuitBreaker: Circuit | null = null;
    _clientConfiguration?: ClientConfiguration;
    _httpClient: HttpClient;
    _waiters?: unknown;

    constructor(params: ClientParams, configuration?: ClientConfiguration) {
      const provider = params.authenticationDetailsProvider;
      const signer = provider ? new DefaultRequestSigner(provider) : null;
      if (configuration) {
        this._clientConfiguration = configuration;
        this._circuitBreaker = configuration.circuitBreaker?.circuit ?? null;
      }
      if (
        !this._circuitBreaker &&
        utils.isCircuitBreakerSystemEnabled(configuration) &&
        CircuitBreaker.DefaultCircuitBreakerOverriden
      ) {
        this._circuitBreaker = new CircuitBreaker().circuit;
      }
      this._httpClient = params.httpClient ?? new FetchHttpClient(signer, this._circuitBreaker);
      if (provider && isRegionProvider(provider) && row.regions !== false) {
        const region = provider.getRegion?.();
        if (region) (this as AnyClient).region = region;
      }
    }

    get endpoint(): string {
      return this._endpoint;
    }
    set endpoint(endpoint: string) {
      this._endpoint = endpoint + version;
      this.logger?.info(`${name} endpoint set to ${this._endpoint}`);
    }

    get logger(): Logger | undefined {
      return LOG.logger;
    }
  }
  Object.defineProperty(Client, 'name', { value: name });
  Object.defineProperty(Client, 'serviceEndpointTemplate', { get: () => endpointTemplate(host) });
  Object.defineProperty(Client, 'endpointServiceName', { value: '' });

  const prototype = Client.prototype as AnyClient;

  if (row.regions !== false) {
    const setRegionId = function (this: Client, regionId: string | undefined) {
      // Screens set the region before one is active. The setter would leave the version path behind.
      if (regionId) this.endpoint = serviceEndpoint(host, regionId);
      else this._endpoint = '';
    };
    Object.defineProperty(prototype, 'region', {
      configurable: true,
      set(this: Client, region: Region | undefined) {
        setRegionId.call(this, region?._regionId);
      },
    });
    Object.defineProperty(prototype, 'regionId', { configurable: true, set: setRegionId });
  }

  if (waiter) {
    prototype.createWaiters = function (this: Client, ...args: unknown[]) {
      this._waiters = new waiter(this, ...args);
      return this._waiters;
    };
    prototype.getWaiters = function (this: Client) {
      if (!this._waiters) throw new Error('Waiters do not exist. Please create waiters.');
      return this._waiters;
    };
  }

  async function call(
    client: Client,
    plan: Plan,
    request: { [field: string]: ModelRecord },
  ): Promise<unknown> {
    const { logger } = client;
    logger?.debug(`Calling operation ${name}#${plan.operation}.`);

    const pathParams: { [placeholder: string]: unknown } = {};
    for (const field of plan.pathFields) pathParams[`{${field}}`] = request[field];
    const queryParams: { [name: string]: unknown } = {};
    for (const field of plan.query) queryParams[field] = request[field];
    const headerParams: { [header: string]: unknown } = plan.body?.isRaw
      ? {}
      : { 'Content-Type': Constants.APPLICATION_JSON };
    for (const { header, field } of plan.sends) headerParams[header] = request[field];

    const retrier = GenericRetrier.createPreferredRetrier(
      client._clientConfiguration?.retryConfiguration,
      request.retryConfiguration,
      defaultRetry,
    );
    if (logger) retrier.logger = logger;

    const { body, answer } = plan;
    const value = body && request[body.field];
    const httpRequest = await composeRequest({
      baseEndpoint: client._endpoint,
      defaultHeaders: client._defaultHeaders,
      path: plan.path,
      method: plan.method,
      bodyContent: body && !body.isRaw ? ObjectSerializer.serialize(value, body.model, body.encode) : value,
      backupBinaryBody: body?.isRaw && retrier.backUpBinaryBody,
      pathParams,
      headerParams,
      queryParams,
    });

    const response = await retrier.makeServiceCall(client._httpClient, httpRequest);
    const result = composeResponse({
      responseObject: {},
      ...(answer && { ...answer, body: await readBody(response, answer.kind) }),
      responseHeaders: plan.reads.map(({ header, key, dataType }) => ({
        value: response.headers.get(header),
        key,
        dataType,
      })),
    });
    for (const prefix of plan.groups) {
      const group: { [header: string]: string } = {};
      response.headers.forEach((text, header) => {
        if (header.startsWith(prefix)) group[header] = text;
      });
      result[headerField(prefix.slice(0, -1))] = group;
    }
    return result;
  }

  for (const [operation, operationRow] of Object.entries(table as OperationRows)) {
    let plan: Plan | undefined;
    prototype[operation] = function (this: Client, request: { [field: string]: unknown }) {
      plan ??= planOf(operation, operationRow, models);
      return call(this, plan, request);
    };
    if (!isPaged(operationRow)) continue;
    const [, verb, rest] = /^([a-z]+)(.*)$/.exec(operation) ?? [];
    const records = function (this: AnyClient, request: object) {
      return paginateRecords(request, (page) => this[operation](page));
    };
    const responses = function (this: AnyClient, request: object) {
      return paginateResponses(request, (page) => this[operation](page));
    };
    prototype[`${verb}All${rest}`] = records;
    prototype[`${verb}All${rest}Responses`] = responses;
    prototype[`${operation}RecordIterator`] = records;
    prototype[`${operation}ResponseIterator`] = responses;
  }

  rowsOf.set(Client, { row, operations: table as OperationRows });
  return Client;
}

const rowsOf = new WeakMap<object, { row: ClientRow; operations: OperationRows }>();

export interface Route {
  operation: string;
  host: string;
  method: string;
  /** With the version path; each `{placeholder}` stands for one segment. */
  path: string;
  row: OperationRow;
}

/** What a client's operations ask for, so that a service can answer by the same rows. */
export function routesOf(client: object): Route[] {
  const { row, operations } = rowsOf.get(client) ?? {};
  return Object.entries(operations ?? {}).map(([operation, operationRow]) => {
    const [method = '', path = ''] = operationRow.at.split(' ');
    return { operation, host: row?.host ?? '', method, path: `${row?.version}${path}`, row: operationRow };
  });
}
