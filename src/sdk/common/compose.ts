import { NotSentError } from './errors';
import type { HttpRequest } from './http';
import type { ModelRecord } from './models';

export const Constants = { APPLICATION_JSON: 'application/json' } as const;

export interface ComposeRequestParams {
  baseEndpoint: string;
  defaultHeaders: { [header: string]: string };
  path: string;
  method: string;
  bodyContent?: BodyInit | null;
  /** Keyed by placeholder, braces included. */
  pathParams: { [placeholder: string]: unknown };
  headerParams: { [header: string]: unknown };
  queryParams: { [name: string]: unknown };
}

/** Screens pass an empty string for "no filter". */
const hasValue = (value: unknown): boolean => value !== undefined && value !== null && value !== '';
const toWireString = (value: unknown): string =>
  value instanceof Date ? value.toISOString() : String(value);
/** Escapes apostrophes as `URL` does: iOS sends them as they are, and a signature made from a `URL` wouldn't match. */
const queryValue = (value: unknown): string => encodeURIComponent(toWireString(value)).replace(/'/g, '%27');

export async function composeRequest(params: ComposeRequestParams): Promise<HttpRequest> {
  const path = params.path.replace(/\{[^}]*\}/g, (placeholder) => {
    const value = params.pathParams[placeholder];
    const segment = hasValue(value) ? toWireString(value) : '';
    // An empty, "." or ".." segment would send the call to the collection or the parent resource.
    if (segment === '' || segment === '.' || segment === '..') {
      throw new NotSentError(`The request needs a value for ${placeholder} in ${params.path}.`);
    }
    return encodeURIComponent(segment);
  });

  const query: string[] = [];
  for (const [name, value] of Object.entries(params.queryParams)) {
    for (const item of Array.isArray(value) ? value : [value]) {
      if (hasValue(item)) query.push(`${encodeURIComponent(name)}=${queryValue(item)}`);
    }
  }

  const headers = { ...params.defaultHeaders };
  for (const [header, value] of Object.entries(params.headerParams)) {
    if (hasValue(value)) headers[header] = toWireString(value);
  }

  const { bodyContent } = params;
  const body = isStream(bodyContent) ? await readAllBytes(bodyContent) : bodyContent;
  return {
    uri: `${params.baseEndpoint}${path}${query.length ? `?${query.join('&')}` : ''}`,
    method: params.method,
    headers,
    ...(body === undefined ? {} : { body }),
  };
}

const isStream = (body: unknown): body is ReadableStream<Uint8Array> =>
  typeof (body as ReadableStream | undefined)?.getReader === 'function';

/**
 * Buffers a stream: it can be read only once, every retry needs the whole body, and React Native's `Request`
 * doesn't accept streams.
 */
async function readAllBytes(stream: ReadableStream<Uint8Array>): Promise<Uint8Array<ArrayBuffer>> {
  const chunks: Uint8Array[] = [];
  const reader = stream.getReader();
  for (let read = await reader.read(); !read.done; read = await reader.read()) {
    // `set` below would turn text into zeros, and cut wider numbers down to a byte.
    if (read.value?.BYTES_PER_ELEMENT !== 1)
      throw new Error('An upload stream must yield bytes (Uint8Array).');
    chunks.push(read.value);
  }
  const bytes = new Uint8Array(chunks.reduce((length, chunk) => length + chunk.length, 0));
  let end = 0;
  for (const chunk of chunks) {
    bytes.set(chunk, end);
    end += chunk.length;
  }
  return bytes;
}

type Codec = (value: ModelRecord) => ModelRecord;

export const ObjectSerializer = {
  serialize: (value: unknown, _modelName: string, getJsonObj: Codec): string =>
    JSON.stringify(getJsonObj(value)),
};

export interface ResponseHeaderSpec {
  value: string | null | undefined;
  key: string;
  dataType: 'string' | 'number' | 'Date';
}

export interface ComposeResponseParams {
  responseObject: { [key: string]: unknown };
  body?: unknown;
  bodyKey?: string;
  /** The body's model, or "string" for a body that is returned without decoding. */
  bodyModel?: { getDeserializedJsonObj: Codec } | 'string';
  type?: string;
  responseHeaders: ResponseHeaderSpec[];
}

export function convertStringToType(
  value: string,
  dataType: ResponseHeaderSpec['dataType'],
): string | number | Date {
  if (dataType === 'number') return Number(value);
  return dataType === 'Date' ? new Date(value) : value;
}

export function composeResponse(params: ComposeResponseParams): { [key: string]: unknown } {
  const { responseObject, body, bodyKey, bodyModel, type } = params;
  if (bodyKey) {
    const decode: Codec = (value) => {
      try {
        return typeof bodyModel === 'object' ? bodyModel.getDeserializedJsonObj(value) : value;
      } catch {
        // The service knows more kinds than the tables. The record can be used as it came.
        return value;
      }
    };
    if (!type?.startsWith('Array<')) responseObject[bodyKey] = decode(body);
    else if (Array.isArray(body)) responseObject[bodyKey] = body.map((element) => decode(element));
    else throw new Error('The service answered with something that is not a list.');
  }
  for (const { value, key, dataType } of params.responseHeaders) {
    // Skip missing headers: converting one would give 0 or a date in 1970.
    if (typeof value === 'string') responseObject[key] = convertStringToType(value, dataType);
  }
  return responseObject;
}
