import { englishStrings } from './strings';

type Texts = typeof englishStrings;

/** "Section.key" of every text, sub-sections included. */
type PathsOf<T> = {
  [K in keyof T & string]: T[K] extends string ? K : `${K}.${PathsOf<T[K]>}`;
}[keyof T & string];

export type TextKey = PathsOf<Texts>;

type TextAt<T, Path> = Path extends `${infer K}.${infer Rest}`
  ? K extends keyof T
    ? TextAt<T[K], Rest>
    : never
  : Path extends keyof T
    ? T[Path]
    : never;

type PlaceholdersIn<Text> = Text extends `${string}{{${infer Name}}}${infer Rest}`
  ? Name | PlaceholdersIn<Rest>
  : never;

/** The keys of strings without placeholders, for use in lookup tables. */
export type PlainTextKey = {
  [Key in TextKey]: [PlaceholdersIn<TextAt<Texts, Key>>] extends [never] ? Key : never;
}[TextKey];

type Value = string | number | undefined;
type Values<Key extends TextKey> = Record<PlaceholdersIn<TextAt<Texts, Key>>, Value> & Record<string, Value>;

/**
 * Looks up a string and fills in its placeholders: `t('Billing.displayCharges', { unit, usedValue })`. A
 * wrong key or a missing placeholder value is a compile error.
 */
export function t<Key extends TextKey>(
  key: Key,
  ...[values]: [PlaceholdersIn<TextAt<Texts, Key>>] extends [never]
    ? [values?: Record<string, Value>]
    : [values: Values<Key>]
): string {
  let found: unknown = englishStrings;
  for (const part of key.split('.')) found = (found as Record<string, unknown>)[part];
  return (found as string).replace(/{{(\w+)}}/g, (_, name) => String(values?.[name] ?? ''));
}

export const i18n = { t };
