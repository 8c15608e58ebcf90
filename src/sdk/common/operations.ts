/*
 * Turns compact operation rows into the request, response and pager types that callers see, and
 * into the `Plan` used at run time. The types and the functions parse the same strings separately,
 * so a change in row syntax has to be made in both. `planOf` looks up the model codecs and
 * prepares the body converter and header specs, and `readBody` reads a response according to a
 * kind like the one in the plan.
 */
import type { ComposeResponseParams, ResponseHeaderSpec } from './compose';
import type { Codecs, ModelRecord } from './models';
import type { RetryConfiguration } from './retry';
import { type HeaderField, headerField, lowerFirst, type Words, words } from './words';

/** One operation. Lists are space-separated, in the order in which they are sent or read. */
export interface OperationRow {
  /** Method and path; each `{placeholder}` is a request field. */
  readonly at: string;
  readonly query?: string;
  /** Request headers besides Content-Type, in their exact spelling. */
  readonly sends?: string;
  /** The request body: `Model`, `field:Model`, `field:Model[]`, `field:text[]` or `field:raw`. */
  readonly takes?: string;
  /** The response body: `Model`, `Model[]`, `text`, `text[]` or `stream`. */
  readonly gives?: string;
  /** For a paged list whose response body is one model: the member that holds the page's records. */
  readonly records?: string;
  /**
   * Response headers in their exact spelling. `:number` or `:date` converts the value, and `prefix-*`
   * collects all headers with that prefix. The default is in `defaultReads`.
   */
  readonly reads?: string;
}
export type OperationRows = { readonly [operation: string]: OperationRow };

const defaultReads = {
  one: 'etag hxr-request-id',
  list: 'hxr-next-page hxr-request-id',
  none: 'hxr-request-id',
} as const;

/**
 * A row's own `reads` replaces the default list and is not added to it, so it has to repeat
 * `hxr-request-id` to keep that header. Without `reads`, `User[]` takes the `list` headers,
 * `User`, `text` and `stream` take `one`, and a row with no response body takes `none`.
 */
export const readsOf = ({ gives, reads }: OperationRow): string =>
  reads ?? defaultReads[gives?.endsWith('[]') ? 'list' : gives ? 'one' : 'none'];
export type Reads<Row> = Row extends { readonly reads: infer Listed extends string }
  ? Listed
  : (typeof defaultReads)[Row extends { readonly gives: infer Gives }
      ? Gives extends `${string}[]`
        ? 'list'
        : 'one'
      : 'none'];

/**
 * A missing property becomes an empty string, so that the string types built on this also accept
 * rows without it.
 */
export type Property<Row, Name extends string> = Row extends {
  readonly [_ in Name]: infer Value extends string;
}
  ? Value
  : '';

/**
 * The added spaces restrict the match to whole words: `pageSize limit` does not contain `page`.
 */
export type Has<List extends string, Word extends string> = ` ${List} ` extends `${string} ${Word} ${string}`
  ? true
  : false;

/**
 * Collects names from left to right: in `GET /users/{userId}/keys/{keyId}` the first step finds
 * `userId` and goes on with `/keys/{keyId}`, giving `userId | keyId`.
 */
type Placeholders<Path extends string, Found = never> = Path extends `${string}{${infer Name}}${infer Rest}`
  ? Placeholders<Rest, Found | Name>
  : Found;
type QueryValue = string | number | boolean | Date | readonly (string | number)[] | null;
type HeaderValue<Header> = string | null | (Header extends 'content-length' ? number : never);
type BodyField<Takes extends string> = Takes extends `${infer Field}:${string}` ? Field : Uncapitalize<Takes>;
type Body<Takes extends string> = Takes extends `${string}:raw`
  ? BodyInit
  : Takes extends `${string}:text[]`
    ? readonly string[]
    : ModelRecord;

/**
 * Path fields and the body are required, while query fields and headers may be left out.
 */
export type OperationRequest<Row> = {
  readonly [Field in Placeholders<Property<Row, 'at'>>]: string | number;
} & {
  [Field in Words<Property<Row, 'query'>>]?: QueryValue;
} & { [Header in Words<Property<Row, 'sends'>> as HeaderField<Header>]?: HeaderValue<Header> } & {
  [Takes in Words<Property<Row, 'takes'>> as BodyField<Takes>]: Body<Takes>;
} & { retryConfiguration?: RetryConfiguration };

type ResponseBodyKey<Gives extends string> = Gives extends `${string}[]`
  ? 'items'
  : Gives extends 'text' | 'stream'
    ? 'value'
    : Uncapitalize<Gives>;
/**
 * `text[]` has to be tested before the general list pattern, which it also matches and which would
 * type its items as models.
 */
type ResponseBody<Gives extends string> = Gives extends 'text'
  ? string
  : Gives extends 'text[]'
    ? string[]
    : Gives extends `${string}[]`
      ? ModelRecord[]
      : Gives extends 'stream'
        ? ReadableStream<Uint8Array> | Blob
        : ModelRecord;
type ReadField<Header extends string> = Header extends `${infer Name}:${string}` | `${infer Name}-*`
  ? HeaderField<Name>
  : HeaderField<Header>;
type ReadValue<Header extends string> = Header extends `${string}:number`
  ? number
  : Header extends `${string}:date`
    ? Date
    : Header extends `${string}*`
      ? { [header: string]: string }
      : string;

export type OperationResponse<Row> = {
  [Gives in Words<Property<Row, 'gives'>> as ResponseBodyKey<Gives>]: ResponseBody<Gives>;
} & {
  [Header in Words<Reads<Row>> as ReadField<Header>]?: ReadValue<Header>;
};

export type Operations<Rows> = {
  [Name in keyof Rows]: (request: OperationRequest<Rows[Name]>) => Promise<OperationResponse<Rows[Name]>>;
};

/** Whether the operation returns one page of a list. */
type IsPaged<Row> = Row extends { readonly gives: `${string}[]` } | { readonly records: string }
  ? [Has<Reads<Row>, 'hxr-next-page'>, Has<Property<Row, 'query'>, 'page'>] extends [true, true]
    ? true
    : false
  : false;
type PagedNames<Rows> = { [Name in keyof Rows]: IsPaged<Rows[Name]> extends true ? Name : never }[keyof Rows];
/**
 * `listUsers` becomes `listAllUsers` and `getUsers` becomes `getAllUsers`. A name with another
 * start gives `never`, which removes that key and leaves just the `Iterator` name.
 */
type WithAll<Name> = Name extends `list${infer Rest}`
  ? `listAll${Rest}`
  : Name extends `get${infer Rest}`
    ? `getAll${Rest}`
    : never;

type RecordPagers<Rows> = {
  [Name in PagedNames<Rows> as WithAll<Name> | `${Name & string}RecordIterator`]: (
    request: OperationRequest<Rows[Name]>,
  ) => AsyncIterableIterator<ModelRecord>;
};
type ResponsePagers<Rows> = {
  [Name in PagedNames<Rows> as `${WithAll<Name>}Responses` | `${Name & string}ResponseIterator`]: (
    request: OperationRequest<Rows[Name]>,
  ) => AsyncIterableIterator<OperationResponse<Rows[Name]>>;
};
/** Four iterator methods per paged list: over records or over responses, each under two names. */
export type Pagers<Rows> = RecordPagers<Rows> & ResponsePagers<Rows>;

/**
 * The run-time twin of `IsPaged`. The two must agree, or an operation could have typed pagers
 * without being recognised here. The word boundaries keep `pageSize` from counting as `page`.
 */
export const isPaged = (row: OperationRow): boolean =>
  (row.records !== undefined || /\[\]$/.test(row.gives ?? '')) &&
  /\bhxr-next-page\b/.test(readsOf(row)) &&
  /\bpage\b/.test(row.query ?? '');

/** An operation's row in parsed form, built on the operation's first call. */
export interface Plan {
  operation: string;
  method: string;
  path: string;
  pathFields: string[];
  query: string[];
  requestHeaders: { header: string; field: string }[];
  body?: { field: string; model: string; isRaw: boolean; encode: (value: ModelRecord) => ModelRecord };
  responseBody?: { kind: 'json' | 'text' | 'stream' } & Pick<
    ComposeResponseParams,
    'bodyKey' | 'bodyModel' | 'type'
  >;
  responseHeaders: (Omit<ResponseHeaderSpec, 'value'> & { header: string })[];
  headerPrefixes: string[];
}

const identity = (value: ModelRecord) => value;

export function planOf(operation: string, row: OperationRow, models: { [model: string]: Codecs }): Plan {
  const [method = '', path = ''] = row.at.split(' ');
  const plan: Plan = {
    operation,
    method,
    path,
    pathFields: [...path.matchAll(/\{([^}]*)\}/g)].map(([, field]) => field as string),
    query: words(row.query),
    requestHeaders: words(row.sends).map((header) => ({ header, field: headerField(header) })),
    responseHeaders: [],
    headerPrefixes: [],
  };

  if (row.takes) {
    // `User` has no colon, so the name doubles as the model; `details:User[]` splits into
    // `details` and `User[]`.
    const [name, model = name as string] = row.takes.split(':');
    const isList = model.endsWith('[]');
    // The `[]` is cut off for the lookup. A name without an entry in `models`, as is expected of
    // `raw` and `text`, has its values passed through unchanged.
    const codecs = models[isList ? model.slice(0, -2) : model];
    const encodeOne = codecs ? (value: ModelRecord) => codecs.getJsonObj(value) : identity;
    // A null or undefined list gives undefined, not an error.
    const encode = isList
      ? (list: ModelRecord) => list?.map((value: ModelRecord) => encodeOne(value))
      : encodeOne;
    plan.body = { field: lowerFirst(name as string), model, isRaw: model === 'raw', encode };
  }

  const { gives } = row;
  // The text forms are handled before the general ones, which would look up a model called `text`.
  if (gives === 'text' || gives === 'stream')
    plan.responseBody = { kind: gives, bodyKey: 'value', bodyModel: 'string' };
  else if (gives === 'text[]') plan.responseBody = { kind: 'json', bodyKey: 'items', bodyModel: 'string' };
  else if (gives?.endsWith('[]')) {
    const model = gives.slice(0, -2);
    plan.responseBody = {
      kind: 'json',
      bodyKey: 'items',
      bodyModel: models[model],
      type: `Array<model.${model}>`,
    };
  } else if (gives)
    plan.responseBody = {
      kind: 'json',
      bodyKey: lowerFirst(gives),
      bodyModel: models[gives],
      type: `model.${gives}`,
    };

  for (const word of words(readsOf(row))) {
    // `hxr-meta-*` is stored as the prefix `hxr-meta-`, with its final dash.
    if (word.endsWith('-*')) plan.headerPrefixes.push(word.slice(0, -1));
    else {
      // `content-length:number` splits into the header and the type `number`; without a suffix the
      // value stays a string.
      const [header = '', type] = word.split(':');
      plan.responseHeaders.push({
        header,
        key: headerField(header),
        dataType: type === 'number' ? type : type === 'date' ? 'Date' : 'string',
      });
    }
  }
  return plan;
}

/** Services send a string either as plain text or as a JSON string. Other JSON is returned unparsed. */
async function readText(response: Response): Promise<string> {
  // Read as text first because a body can be consumed just once, and the raw text is still needed
  // when parsing fails or yields no string.
  const text = await response.text();
  if (!/\bjson\b/i.test(response.headers.get('content-type') ?? '')) return text;
  try {
    const parsed: unknown = JSON.parse(text);
    // A body of `"abc"` loses its quotes, while `{"a":1}` comes back exactly as it was sent.
    return typeof parsed === 'string' ? parsed : text;
  } catch {
    // Text that is labelled as JSON but doesn't parse is returned as it is.
    return text;
  }
}

/**
 * The result is a promise, or the stream itself when there is one, so a caller should await it.
 * JSON comes back parsed but not yet passed through a codec, and an empty JSON body rejects.
 */
export function readBody(response: Response, kind: 'json' | 'text' | 'stream'): unknown {
  if (kind === 'json') return response.json();
  // React Native's `fetch` has no response streams.
  return kind === 'text' ? readText(response) : (response.body ?? response.blob());
}
