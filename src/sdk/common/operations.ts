import type { ComposeResponseParams, ResponseHeaderSpec } from './compose';
import type { Codecs, ModelRecord } from './models';
import type { RetryConfiguration } from './retry';
import { type HeaderField, headerField, lowerFirst, type Words, words } from './words';

/** What sets an operation apart. Every list keeps the order in which it is sent or read. */
export interface OperationRow {
  /** Method and path; each `{placeholder}` is a request field. */
  readonly at: string;
  readonly query?: string;
  /** Request headers besides Content-Type, in their exact spelling. */
  readonly sends?: string;
  /** The body: `Model`, `field:Model`, `field:Model[]`, `field:text[]` or `field:raw`. */
  readonly takes?: string;
  /** The answer: `Model`, `Model[]`, `text`, `text[]` or `stream`. */
  readonly gives?: string;
  /** For a paged list that answers with one model: the member of that model that holds a page's records. */
  readonly records?: string;
  /**
   * Response headers in their exact spelling, with `:number` or `:date` where they are no text; `prefix-*` gathers a group.
   * Left out, they are the usual ones of the answer.
   */
  readonly reads?: string;
}
export type OperationRows = { readonly [operation: string]: OperationRow };

const usualReads = {
  one: 'etag hxr-request-id',
  list: 'hxr-next-page hxr-request-id',
  none: 'hxr-request-id',
} as const;

export const readsOf = ({ gives, reads }: OperationRow): string =>
  reads ?? usualReads[gives?.endsWith('[]') ? 'list' : gives ? 'one' : 'none'];
export type Reads<Row> = Row extends { readonly reads: infer Written extends string }
  ? Written
  : (typeof usualReads)[Row extends { readonly gives: infer Gives }
      ? Gives extends `${string}[]`
        ? 'list'
        : 'one'
      : 'none'];

export type Property<Row, Name extends string> = Row extends {
  readonly [_ in Name]: infer Value extends string;
}
  ? Value
  : '';

export type Has<List extends string, Word extends string> = ` ${List} ` extends `${string} ${Word} ${string}`
  ? true
  : false;

type Placeholders<Path extends string, Found = never> = Path extends `${string}{${infer Name}}${infer Rest}`
  ? Placeholders<Rest, Found | Name>
  : Found;
type QueryValue = string | number | boolean | Date | readonly (string | number)[] | null;
type BodyField<Takes extends string> = Takes extends `${infer Field}:${string}` ? Field : Uncapitalize<Takes>;
type Body<Takes extends string> = Takes extends `${string}:raw`
  ? BodyInit
  : Takes extends `${string}:text[]`
    ? readonly string[]
    : ModelRecord;

export type OperationRequest<Row> = {
  readonly [Field in Placeholders<Property<Row, 'at'>>]: string | number;
} & {
  [Field in Words<Property<Row, 'query'>>]?: QueryValue;
} & { [Header in Words<Property<Row, 'sends'>> as HeaderField<Header>]?: string | null } & {
  [Takes in Words<Property<Row, 'takes'>> as BodyField<Takes>]: Body<Takes>;
} & { retryConfiguration?: RetryConfiguration };

type AnswerKey<Gives extends string> = Gives extends `${string}[]`
  ? 'items'
  : Gives extends 'text' | 'stream'
    ? 'value'
    : Uncapitalize<Gives>;
type Answer<Gives extends string> = Gives extends 'text'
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
  [Gives in Words<Property<Row, 'gives'>> as AnswerKey<Gives>]: Answer<Gives>;
} & {
  [Header in Words<Reads<Row>> as ReadField<Header>]?: ReadValue<Header>;
};

export type Operations<Rows> = {
  [Name in keyof Rows]: (request: OperationRequest<Rows[Name]>) => Promise<OperationResponse<Rows[Name]>>;
};

/** Whether the answer is one page of a list. */
type IsPaged<Row> = Row extends { readonly gives: `${string}[]` } | { readonly records: string }
  ? [Has<Reads<Row>, 'hxr-next-page'>, Has<Property<Row, 'query'>, 'page'>] extends [true, true]
    ? true
    : false
  : false;
type PagedNames<Rows> = { [Name in keyof Rows]: IsPaged<Rows[Name]> extends true ? Name : never }[keyof Rows];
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
/** Four ways through all pages of each list: by records or by responses, under two names each. */
export type Pagers<Rows> = RecordPagers<Rows> & ResponsePagers<Rows>;

export const isPaged = (row: OperationRow): boolean =>
  (row.records !== undefined || /\[\]$/.test(row.gives ?? '')) &&
  /\bhxr-next-page\b/.test(readsOf(row)) &&
  /\bpage\b/.test(row.query ?? '');

/** What one operation sends and reads, taken from its row when it is first called. */
export interface Plan {
  operation: string;
  method: string;
  path: string;
  pathFields: string[];
  query: string[];
  sends: { header: string; field: string }[];
  body?: { field: string; model: string; isRaw: boolean; encode: (value: ModelRecord) => ModelRecord };
  answer?: { kind: 'json' | 'text' | 'stream' } & Pick<
    ComposeResponseParams,
    'bodyKey' | 'bodyModel' | 'type'
  >;
  reads: (Omit<ResponseHeaderSpec, 'value'> & { header: string })[];
  groups: string[];
}

const unchanged = (value: ModelRecord) => value;

export function planOf(operation: string, row: OperationRow, models: { [model: string]: Codecs }): Plan {
  const [method = '', path = ''] = row.at.split(' ');
  const plan: Plan = {
    operation,
    method,
    path,
    pathFields: [...path.matchAll(/\{([^}]*)\}/g)].map(([, field]) => field as string),
    query: words(row.query),
    sends: words(row.sends).map((header) => ({ header, field: headerField(header) })),
    reads: [],
    groups: [],
  };

  if (row.takes) {
    const [name, model = name as string] = row.takes.split(':');
    const isList = model.endsWith('[]');
    const codecs = models[isList ? model.slice(0, -2) : model];
    const one = codecs ? (value: ModelRecord) => codecs.getJsonObj(value) : unchanged;
    const encode = isList ? (list: ModelRecord) => list?.map((value: ModelRecord) => one(value)) : one;
    plan.body = { field: lowerFirst(name as string), model, isRaw: model === 'raw', encode };
  }

  const { gives } = row;
  if (gives === 'text' || gives === 'stream')
    plan.answer = { kind: gives, bodyKey: 'value', bodyModel: 'string' };
  else if (gives === 'text[]') plan.answer = { kind: 'json', bodyKey: 'items', bodyModel: 'string' };
  else if (gives?.endsWith('[]')) {
    const model = gives.slice(0, -2);
    plan.answer = { kind: 'json', bodyKey: 'items', bodyModel: models[model], type: `Array<model.${model}>` };
  } else if (gives)
    plan.answer = {
      kind: 'json',
      bodyKey: lowerFirst(gives),
      bodyModel: models[gives],
      type: `model.${gives}`,
    };

  for (const word of words(readsOf(row))) {
    if (word.endsWith('-*')) plan.groups.push(word.slice(0, -1));
    else {
      const [header = '', type] = word.split(':');
      plan.reads.push({
        header,
        key: headerField(header),
        dataType: type === 'number' ? type : type === 'date' ? 'Date' : 'string',
      });
    }
  }
  return plan;
}

/** Services send a text bare or as a JSON text; a bare one that happens to read as JSON stays what it is. */
async function readText(response: Response): Promise<string> {
  const text = await response.text();
  if (!/\bjson\b/i.test(response.headers.get('content-type') ?? '')) return text;
  try {
    const parsed: unknown = JSON.parse(text);
    return typeof parsed === 'string' ? parsed : text;
  } catch {
    return text;
  }
}

export function readBody(response: Response, kind: 'json' | 'text' | 'stream'): unknown {
  if (kind === 'json') return response.json();
  // The phone's fetch has no streams.
  return kind === 'text' ? readText(response) : (response.body ?? response.blob());
}
