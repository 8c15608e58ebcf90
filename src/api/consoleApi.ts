/** Builds the clients of the console's private APIs from tables of operations. */

export type Send = (request: Request) => Promise<Response>;

export interface ApiResult<Data = unknown> {
  /** The body has been consumed already. */
  response: Response;
  data: Data;
}

/**
 * Interceptors of both kinds run one at a time in array order, and each gets the request or
 * response that the one before it returned.
 */
export interface BaseAPIConfig {
  requestInterceptors: ((request: Request, operation: string) => Request | Promise<Request>)[];
  /** Each receives a clone of the request along with the response. */
  responseInterceptors: ((
    request: Request,
    response: Response,
    operation: string,
  ) => Response | Promise<Response>)[];
  /** Called for every failure, which is rethrown afterwards. */
  errorHandler: (failure: unknown) => void;
}

export interface OperationRow {
  /** Method and path. Each `{placeholder}` is a required field of the request. */
  at: string;
  /** Query parameters in order; "!" marks a required one. */
  query?: string;
  /** Fields that are sent as headers, in order. Defaults to `hxrRequestId`. */
  sends?: string;
  /** The field that is sent as the body; "!" marks a required one. */
  body?: string;
  /** Returns the `Response` instead of parsing its JSON. */
  raw?: true;
  /** The order in which required fields are checked. Defaults to path, query, body. */
  needs?: string;
}

const headerNames = {
  hxrRequestId: 'hxr-request-id',
  hxrRetryToken: 'hxr-retry-token',
  ifMatch: 'if-match',
} as const;
type HeaderField = keyof typeof headerNames;

/**
 * Turns a space-separated literal into a union, so 'limit page' becomes 'limit' | 'page'. It needs
 * literal types, hence the `as const` on the tables.
 */
type Words<Text> = Text extends `${infer Word} ${infer Rest}` ? Word | Words<Rest> : Text;
type Placeholders<Path> = Path extends `${string}{${infer Name}}${infer Rest}`
  ? Name | Placeholders<Rest>
  : never;
type Fields<Row> =
  | (Row extends { query: infer Query } ? Words<Query> : never)
  | (Row extends { body: infer Body } ? Body : never);
/**
 * Hides TypeScript's built-in `Required` in this module. 'tenancyId!' gives 'tenancyId', and a
 * field without the mark gives never.
 */
type Required<Field> = Field extends `${infer Name}!` ? Name : never;
type Optional<Field> = Field extends `${string}!` ? never : Field & string;

type ApiRequest<Row extends OperationRow> = {
  [Name in Placeholders<Row['at']> | Required<Fields<Row>>]: unknown;
} & { [Name in Optional<Fields<Row>>]?: unknown } & {
  [Name in Row extends { sends: infer Sent } ? Words<Sent> & HeaderField : 'hxrRequestId']?: string;
} & (Row extends { body: string }
    ? { contentType?: string; uploadPartBody?: unknown; putObjectBody?: unknown }
    : unknown);

/**
 * `Data` is the caller's claim about the JSON; nothing checks it at run time.
 */
type Call<Row extends OperationRow> = Row extends { raw: true }
  ? (request: ApiRequest<Row>, options?: RequestInit) => Promise<Response>
  : <Data = unknown>(request: ApiRequest<Row>, options?: RequestInit) => Promise<ApiResult<Data>>;

type Rows = Record<string, OperationRow>;
export type Calls<Table extends Rows> = { [Name in keyof Table]: Call<Table[Name]> };

type Creators<Table extends Rows> = {
  [Name in keyof Table]: (
    basePath: string,
    request: ApiRequest<Table[Name]>,
    options?: RequestInit,
  ) => Request;
};
type Pipelines<Table extends Rows> = {
  [Name in keyof Table]: (
    request: ApiRequest<Table[Name]>,
    options?: RequestInit,
  ) => (send: Send, basePath: string, config: BaseAPIConfig) => ReturnType<Call<Table[Name]>>;
};

/** URL parsing resolves "." and ".." even when percent-encoded, which would allow path traversal. */
function pathSegment(name: string, value: unknown): string {
  const text = String(value);
  // `encodeURIComponent` leaves dots as they are, so these two values have to be refused here. A
  // slash needs no such check: 'a/b' becomes 'a%2Fb' and stays one segment.
  if (text === '.' || text === '..') throw new Error(`"${text}" can't stand for ${name} in a path`);
  return encodeURIComponent(text);
}

function createRequest(
  operation: string,
  row: OperationRow,
  basePath: string,
  fields: Record<string, unknown>,
  options: RequestInit = {},
): Request {
  const [method, path = ''] = row.at.split(' ');
  const inPath = [...path.matchAll(/{(\w+)}/g)].map(([, name = '']) => name);
  const inQuery = row.query?.split(' ') ?? [];
  const required = [...inQuery, row.body ?? ''].filter((name) => name.endsWith('!'));
  // `needs` replaces the derived list altogether, so a required field that it leaves out is not
  // checked here.
  for (const field of row.needs?.split(' ') ?? [...inPath, ...required]) {
    const name = field.replace('!', '');
    // The loose comparison catches null and undefined, while 0, false and an empty string count as
    // present.
    if (fields[name] == null) throw new Error(`Missing required parameter ${name} when calling ${operation}`);
  }

  const url = new URL(basePath + path.replace(/{(\w+)}/g, (_, name) => pathSegment(name, fields[name])));
  for (const field of inQuery) {
    const name = field.replace('!', '');
    if (fields[name] === null) throw new TypeError(`${name} is null when calling ${operation}`);
    // Parameters follow the order of the row, not of the caller's object. An array becomes one
    // comma-joined value, and undefined leaves the parameter out.
    if (fields[name] !== undefined) url.searchParams.append(name, String(fields[name]));
  }

  // `options` comes second, so its `method` would win over the row's. A body taken from the fields
  // is assigned later and replaces `options.body`.
  const settings: RequestInit = { method, ...options };
  const headers = new Headers(options.headers);
  if (row.body) {
    headers.set('Content-Type', (fields.contentType as string) || 'application/json');
    const details = fields[row.body.replace('!', '')];
    const isRawBody = fields.uploadPartBody !== undefined || fields.putObjectBody !== undefined;
    // JSON encoding is skipped once either raw body field is set, so strings and binary data go
    // out unchanged. Falsy details set no body.
    if (details) settings.body = isRawBody ? (details as BodyInit) : JSON.stringify(details);
  }
  for (const name of (row.sends ?? 'hxrRequestId').split(' ') as HeaderField[]) {
    if (fields[name]) headers.set(headerNames[name], String(fields[name]));
  }
  return new Request(url.href, { ...settings, headers });
}

async function send(
  operation: string,
  row: OperationRow,
  request: Request,
  fetch: Send,
  config: BaseAPIConfig,
): Promise<Response | ApiResult> {
  try {
    let outgoing = request;
    for (const intercept of [...config.requestInterceptors]) outgoing = await intercept(outgoing, operation);
    // The clone has to be made before sending, which uses up the body. All response interceptors
    // share this one copy.
    const copy = outgoing.clone();
    let response = await fetch(outgoing);
    for (const intercept of [...config.responseInterceptors]) {
      response = await intercept(copy, response, operation);
    }
    // The status is judged after the interceptors, so one of them can replace a failed response
    // with a good one. Callers catch the `Response` itself, not an `Error`.
    if (response.status < 200 || response.status > 299) throw response;
    // Parsing is awaited inside the try block, so bad JSON reaches `errorHandler` too. An empty
    // body also fails to parse, so operations that return none need `raw`.
    return row.raw ? response : { response, data: await response.json() };
  } catch (failure) {
    config.errorHandler(failure);
    throw failure;
  }
}

/**
 * Accepts an empty object or one with at least one known key. Null, undefined and objects with
 * only other keys are refused.
 */
const isConfig = (value: unknown): value is Partial<BaseAPIConfig> => {
  if (typeof value !== 'object' || value === null) return false;
  const keys = Object.keys(value);
  return (
    keys.length === 0 ||
    ['requestInterceptors', 'responseInterceptors', 'errorHandler'].some((name) => keys.includes(name))
  );
};

type Arguments =
  | [fetch: Send | undefined, basePath: string, config?: Partial<BaseAPIConfig>]
  | [fetch: Send | undefined, region: string, secondLevelDomain: string, config?: Partial<BaseAPIConfig>];

export class BaseAPI {
  readonly fetch: Send;
  readonly basePath: string;
  readonly config: BaseAPIConfig;

  constructor(...args: Arguments) {
    const [fetch, basePathOrRegion, third, fourth] = args;
    // The type of the third argument tells the two forms apart: a string there means region and
    // domain, and a fourth argument must then be a config.
    const byRegion =
      typeof third === 'string' && (args.length === 3 || (args.length === 4 && isConfig(fourth)));
    if (
      !byRegion &&
      args.length !== 2 &&
      !(args.length === 3 && typeof third !== 'string' && isConfig(third))
    ) {
      throw new Error(
        'Invalid parameters: Pass fetch, basepath, config(optional) or fetch, region, secondLevelDomain, config(optional)',
      );
    }
    // The wrapper looks up the global `fetch` on each call, so replacing it after construction
    // still takes effect.
    this.fetch = fetch || ((request) => globalThis.fetch(request));
    // For the region form this calls `getPlaceholder` during construction, so an override can't
    // rely on fields that its subclass initializes.
    this.basePath = byRegion ? this.getBasePath(basePathOrRegion, third) : basePathOrRegion;
    this.config = {
      requestInterceptors: [],
      responseInterceptors: [],
      errorHandler: (failure) => console.error(failure),
      ...(byRegion ? fourth : (third as Partial<BaseAPIConfig> | undefined)),
    };
    // Put first, so the caller's interceptors already see the header. It matters for rows without
    // a body, such as a bare POST, for which `createRequest` sets no content type.
    this.config.requestInterceptors.unshift(async (request) => {
      if (['POST', 'PUT', 'PATCH'].includes(request.method) && !request.headers.has('Content-Type')) {
        request.headers.set('Content-Type', 'application/json');
      }
      return request;
    });
  }

  /** The base URL template, with "{region}" and "{secondLevelDomain}" placeholders. */
  getPlaceholder(): string {
    return '';
  }

  /**
   * The replacements are functions so that a "$" in a value is inserted literally.
   */
  getBasePath(region: string, secondLevelDomain: string): string {
    return this.getPlaceholder()
      .replace('{region}', () => region)
      .replace('{secondLevelDomain}', () => secondLevelDomain);
  }
}

/** Builds an API's request creators, send pipelines, factory and client class. */
export function defineConsoleApi<Table extends Rows>(table: Table, Base: typeof BaseAPI) {
  const mapOperations = <Value>(make: (name: string, row: OperationRow) => Value) =>
    Object.fromEntries(Object.entries(table).map(([name, row]) => [name, make(name, row)]));

  const requestCreator = mapOperations(
    (name, row) => (basePath: string, request: Record<string, unknown>, options?: RequestInit) =>
      createRequest(name, row, basePath, request, options),
  ) as unknown as Creators<Table>;

  // Works in two stages: the first call takes the request, the second the transport and config.
  // `createRequest` runs before `send` is entered, so a missing parameter throws synchronously and
  // does not reach `errorHandler`.
  const fp = mapOperations(
    (name, row) =>
      (request: Record<string, unknown>, options?: RequestInit) =>
      (fetch: Send, basePath: string, config: BaseAPIConfig) =>
        send(name, row, createRequest(name, row, basePath, request, options), fetch, config),
  ) as unknown as Pipelines<Table>;

  const factory = (fetch: Send, basePath: string, config: BaseAPIConfig) =>
    mapOperations(
      (name) => (request: never, options?: RequestInit) =>
        fp[name as keyof Table](request, options)(fetch, basePath, config),
    ) as unknown as Calls<Table>;

  // A fresh subclass for each table keeps its operations off the shared `Base` prototype.
  class Api extends Base {}
  for (const name of Object.keys(table)) {
    Object.defineProperty(Api.prototype, name, {
      value(this: BaseAPI, request: never, options?: RequestInit) {
        // Transport, base path and config are read from `this`, so an operation must be called on
        // its instance, not detached from it.
        return fp[name as keyof Table](request, options)(this.fetch, this.basePath, this.config);
      },
    });
  }
  return { requestCreator, fp, factory, Api: Api as new (...args: Arguments) => BaseAPI & Calls<Table> };
}
