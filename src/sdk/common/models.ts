import { lowerFirst, type MemberName, memberName, type Words, words } from './words';

/** An enumeration's wire texts, in order. */
type Texts = string;

export interface ModelRow {
  /** Members that hold other models, in order: `Name`, `member:Name`, `member:Name[]` or `member:Name{}` (a map). */
  readonly holds?: string;
  /** A polymorphic base: the member that tells the subtypes apart … */
  readonly by?: string;
  /** … and the subtype that each of its wire texts stands for. */
  readonly to?: { readonly [text: string]: string };
  readonly [enumeration: Capitalize<string>]: Texts | undefined;
}
/** A text alone is a model that is itself an enumeration. */
export type ModelRows = { readonly [model: string]: ModelRow | Texts };
export type RequestRows = { readonly [request: string]: { readonly [enumeration: string]: Texts } };

export type Enumeration<Values extends string> = {
  readonly [Text in Words<Values> as MemberName<Text>]: Text;
};
type Enumerations<Row> = {
  readonly [Name in keyof Row as Name extends 'holds' | 'by' | 'to' ? never : Name]: Row[Name] extends string
    ? Enumeration<Row[Name]>
    : never;
};

/** Rows name only the members that hold models; everything else in a record is the service's own. */
// biome-ignore lint/suspicious/noExplicitAny: a record's members are known to the service, not to the tables
export type ModelRecord = any;

/** One walk serves both directions: a record has the same members in the app and on the wire. */
export interface Codecs {
  getJsonObj(record: ModelRecord, fromBaseDispatch?: boolean): ModelRecord;
  getDeserializedJsonObj(record: ModelRecord, fromBaseDispatch?: boolean): ModelRecord;
}
export type ModelNamespace<Row> = Codecs & (Row extends string ? Enumeration<Row> : Enumerations<Row>);
export type Models<Rows> = { readonly [Model in keyof Rows]: ModelNamespace<Rows[Model]> };
export type Requests<Rows> = { readonly [Request in keyof Rows]: Enumerations<Rows[Request]> };

type Codec = (record: ModelRecord, fromBaseDispatch?: boolean) => ModelRecord;
type Item = { [member: string]: ModelRecord };

const isItem = (value: unknown): value is Item =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

function enumeration(texts: Texts): { [member: string]: string } {
  const members: { [member: string]: string } = {};
  for (const text of words(texts)) members[memberName(text)] = text;
  return members;
}

/** The map with each of its values converted. */
export function mapContainer(map: ModelRecord, codec: (value: ModelRecord) => ModelRecord): ModelRecord {
  return isItem(map)
    ? Object.fromEntries(Object.entries(map).map(([key, value]) => [key, codec(value)]))
    : map;
}

/** Hundreds of namespaces cost nothing until one is read: each is made from its row then, once. */
function namespaces<Row>(
  rows: { readonly [name: string]: Row },
  make: (row: Row, name: string) => object,
): object {
  const made = new Map<string | symbol, object>();
  return new Proxy(rows, {
    get(_, name) {
      if (!made.has(name) && typeof name === 'string' && Object.hasOwn(rows, name))
        made.set(name, make(rows[name] as Row, name));
      return made.get(name);
    },
  });
}

export function defineRequests<const Rows extends object>(table: Rows): Requests<Rows> {
  const requests = namespaces(table as RequestRows, (row) =>
    Object.fromEntries(Object.entries(row).map(([name, texts]) => [name, enumeration(texts)])),
  );
  return requests as Requests<Rows>;
}

export function defineModels<const Rows extends object>(table: Rows): Models<Rows> {
  const rows = table as ModelRows;
  const codecs = new Map<string, Codec>();
  const bases = new Map<string, { base: string; by: string; text: string }>();
  for (const [base, row] of Object.entries(rows)) {
    if (typeof row === 'string' || !row.by) continue;
    for (const [text, subtype] of Object.entries(row.to ?? {}))
      bases.set(subtype, { base, by: row.by, text });
  }

  const codecOf = (model: string): Codec => {
    let codec = codecs.get(model);
    if (!codec) {
      codec = makeCodec(model);
      codecs.set(model, codec);
    }
    return codec;
  };

  function memberConverter(word: string): (into: Item, from: Item) => void {
    const [, named, model = '', container] = /^(?:(\w+):)?(\w+)(\[\]|\{\})?$/.exec(word) ?? [];
    const member = named ?? lowerFirst(model);
    // Models refer to each other in circles, so the other codec is looked up when a record needs it.
    const one = (value: ModelRecord) => codecOf(model)(value);
    const convert =
      container === '[]'
        ? (list: ModelRecord) => (Array.isArray(list) ? list.map((value) => one(value)) : list)
        : container === '{}'
          ? (map: ModelRecord) => mapContainer(map, one)
          : one;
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
    const convert = (into: Item, from: Item) => {
      for (const converter of converters) converter(into, from);
      return into;
    };

    const { by, to } = row ?? {};
    if (by && to) {
      return (record) => {
        if (!isItem(record)) return record;
        const copy = convert({ ...record }, record);
        const text = record[by];
        if (!text) return copy;
        const subtype = Object.hasOwn(to, text) && to[text];
        if (!subtype) throw new Error(`Unknown value for: ${text}`);
        return codecOf(subtype)(copy, true);
      };
    }

    const base = bases.get(model)?.base;
    return (record, fromBaseDispatch) => {
      if (!isItem(record)) return record;
      return convert({ ...(base && !fromBaseDispatch ? codecOf(base)(record) : record) }, record);
    };
  }

  const models = namespaces(rows, (row, model) => {
    const codec = codecOf(model);
    const namespace: Item = { getJsonObj: codec, getDeserializedJsonObj: codec };
    if (typeof row === 'string') return Object.assign(namespace, enumeration(row));
    for (const [name, texts] of Object.entries(row)) {
      if (name !== 'holds' && name !== 'by' && name !== 'to') namespace[name] = enumeration(texts as Texts);
    }
    const constant = bases.get(model);
    if (constant) namespace[constant.by] = constant.text;
    return namespace;
  });
  tables.set(models, rows);
  return models as Models<Rows>;
}

const tables = new WeakMap<object, ModelRows>();
/** The rows that a package's models were made from. */
export const modelRowsOf = (models: object): ModelRows => tables.get(models) ?? {};
