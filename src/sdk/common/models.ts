import { lowerFirst, type MemberName, memberName, type Words, words } from './words';

/** An enumeration's wire values, space-separated. */
type WireValues = string;

export interface ModelRow {
  /** Members that hold other models, in order: `Name`, `member:Name`, `member:Name[]` or `member:Name{}` (a map). */
  readonly holds?: string;
  /** For a polymorphic base: the discriminator member. */
  readonly by?: string;
  /** For a polymorphic base: the subtype of each discriminator value. */
  readonly to?: { readonly [value: string]: string };
  readonly [enumeration: Capitalize<string>]: WireValues | undefined;
}
/** A row that is a string is a model that is itself an enumeration. */
export type ModelRows = { readonly [model: string]: ModelRow | WireValues };
export type RequestRows = { readonly [request: string]: { readonly [enumeration: string]: WireValues } };

export type Enumeration<Values extends string> = {
  readonly [Value in Words<Values> as MemberName<Value>]: Value;
};
type Enumerations<Row> = {
  readonly [Name in keyof Row as Name extends 'holds' | 'by' | 'to' ? never : Name]: Row[Name] extends string
    ? Enumeration<Row[Name]>
    : never;
};

/** Rows list only the members that hold other models, so records are untyped. */
// biome-ignore lint/suspicious/noExplicitAny: the rows don't list a record's plain members
export type ModelRecord = any;

/** Both directions share one function: a record has the same members in the app and on the wire. */
export interface Codecs {
  getJsonObj(record: ModelRecord, fromBaseDispatch?: boolean): ModelRecord;
  getDeserializedJsonObj(record: ModelRecord, fromBaseDispatch?: boolean): ModelRecord;
}
export type ModelNamespace<Row> = Codecs & (Row extends string ? Enumeration<Row> : Enumerations<Row>);
/** Every subtype of a package, with its base's discriminator and its own value of it. */
type Subtypes<Rows> = {
  [Base in keyof Rows]: Rows[Base] extends { by: infer By extends string; to: infer To }
    ? { [Value in keyof To]: { model: To[Value]; by: By; value: Value } }[keyof To]
    : never;
}[keyof Rows];
/** A subtype's namespace holds its discriminator value, for building request bodies. */
type Discriminator<Subtype> = {
  readonly [Each in Extract<Subtype, { by: string; value: unknown }> as Each['by']]: Each['value'];
};
export type Models<Rows> = {
  readonly [Model in keyof Rows]: ModelNamespace<Rows[Model]> &
    Discriminator<Extract<Subtypes<Rows>, { model: Model }>>;
};
export type Requests<Rows> = { readonly [Request in keyof Rows]: Enumerations<Rows[Request]> };

type Codec = (record: ModelRecord, fromBaseDispatch?: boolean) => ModelRecord;
type JsonObject = { [member: string]: ModelRecord };

const isJsonObject = (value: unknown): value is JsonObject =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

function enumeration(values: WireValues): { [member: string]: string } {
  const members: { [member: string]: string } = {};
  for (const value of words(values)) members[memberName(value)] = value;
  return members;
}

/** A copy of the map with each value converted. */
export function mapContainer(map: ModelRecord, codec: (value: ModelRecord) => ModelRecord): ModelRecord {
  return isJsonObject(map)
    ? Object.fromEntries(Object.entries(map).map(([key, value]) => [key, codec(value)]))
    : map;
}

/** Builds each namespace from its row on first access, so that unused ones cost nothing. */
function lazyNamespaces<Row>(
  rows: { readonly [name: string]: Row },
  build: (row: Row, name: string) => object,
): object {
  const cache = new Map<string | symbol, object>();
  return new Proxy(rows, {
    get(_, name) {
      if (!cache.has(name) && typeof name === 'string' && Object.hasOwn(rows, name))
        cache.set(name, build(rows[name] as Row, name));
      return cache.get(name);
    },
  });
}

export function defineRequests<const Rows extends object>(table: Rows): Requests<Rows> {
  const requests = lazyNamespaces(table as RequestRows, (row) =>
    Object.fromEntries(Object.entries(row).map(([name, values]) => [name, enumeration(values)])),
  );
  return requests as Requests<Rows>;
}

export function defineModels<const Rows extends object>(table: Rows): Models<Rows> {
  const rows = table as ModelRows;
  const codecs = new Map<string, Codec>();
  const bases = new Map<string, { base: string; by: string; value: string }>();
  for (const [base, row] of Object.entries(rows)) {
    if (typeof row === 'string' || !row.by) continue;
    for (const [value, subtype] of Object.entries(row.to ?? {}))
      bases.set(subtype, { base, by: row.by, value });
  }

  const codecOf = (model: string): Codec => {
    let codec = codecs.get(model);
    if (!codec) {
      codec = makeCodec(model);
      codecs.set(model, codec);
    }
    return codec;
  };

  function memberConverter(word: string): (into: JsonObject, from: JsonObject) => void {
    const [, named, model = '', container] = /^(?:(\w+):)?(\w+)(\[\]|\{\})?$/.exec(word) ?? [];
    const member = named ?? lowerFirst(model);
    // Models can refer to each other in cycles, so the codec is looked up on use.
    const convertOne = (value: ModelRecord) => codecOf(model)(value);
    const convert =
      container === '[]'
        ? (list: ModelRecord) => (Array.isArray(list) ? list.map((value) => convertOne(value)) : list)
        : container === '{}'
          ? (map: ModelRecord) => mapContainer(map, convertOne)
          : convertOne;
    return (into, from) => {
      const value = from[member];
      if (value) into[member] = convert(value);
      else if (member in into) into[member] = undefined;
    };
  }

  function makeCodec(model: string): Codec {
    const row = rows[model];
    if (typeof row === 'string') return (value) => value;
    const converters = words(row?.holds).map(memberConverter);
    const convert = (into: JsonObject, from: JsonObject) => {
      for (const converter of converters) converter(into, from);
      return into;
    };

    const { by, to } = row ?? {};
    if (by && to) {
      return (record) => {
        if (!isJsonObject(record)) return record;
        const copy = convert({ ...record }, record);
        const discriminator = record[by];
        if (!discriminator) return copy;
        const subtype = Object.hasOwn(to, discriminator) && to[discriminator];
        if (!subtype) throw new Error(`Unknown value for: ${discriminator}`);
        return codecOf(subtype)(copy, true);
      };
    }

    const base = bases.get(model)?.base;
    if (!base && !converters.length) return (record = {}) => (isJsonObject(record) ? { ...record } : record);
    return (record, fromBaseDispatch) => {
      if (!isJsonObject(record)) return record;
      return convert({ ...(base && !fromBaseDispatch ? codecOf(base)(record) : record) }, record);
    };
  }

  const models = lazyNamespaces(rows, (row, model) => {
    const codec = codecOf(model);
    const namespace: JsonObject = { getJsonObj: codec, getDeserializedJsonObj: codec };
    if (typeof row === 'string') return Object.assign(namespace, enumeration(row));
    for (const [name, values] of Object.entries(row)) {
      if (name !== 'holds' && name !== 'by' && name !== 'to')
        namespace[name] = enumeration(values as WireValues);
    }
    const constant = bases.get(model);
    if (constant) namespace[constant.by] = constant.value;
    return namespace;
  });
  tables.set(models, rows);
  return models as Models<Rows>;
}

const tables = new WeakMap<object, ModelRows>();
/** The rows that were passed to `defineModels`. */
export const modelRowsOf = (models: object): ModelRows => tables.get(models) ?? {};
