/** Rows write lists as space-separated words. `Words<'a b'>` is `'a' | 'b'`. */
export type Words<S extends string, Found = never> = S extends `${infer Word} ${infer Rest}`
  ? Words<Rest, Found | Word>
  : S extends ''
    ? Found
    : Found | S;

/**
 * The check matters for an empty string, because `''.split(' ')` gives one empty word instead of
 * no words.
 */
export const words = (list: string | undefined): string[] => (list ? list.split(' ') : []);

/**
 * Only the first character changes, so "InstancePool" becomes "instancePool". An empty string
 * stays empty.
 */
export const lowerFirst = (text: string): string => text.charAt(0).toLowerCase() + text.slice(1);
export const upperFirst = (text: string): string => text.charAt(0).toUpperCase() + text.slice(1);

/** The field name for a header: "hxr-request-id" is `hxrRequestId`, "ETag" is `eTag`. */
export type HeaderField<Header extends string> = Uncapitalize<CamelCase<Header>>;
type CamelCase<S extends string> = S extends `${infer Word}-${infer Rest}`
  ? `${Word}${Capitalize<CamelCase<Rest>>}`
  : S;

/**
 * The run-time counterpart of `HeaderField`. Only the letter after a hyphen is raised; other
 * letters keep their case.
 */
export const headerField = (header: string): string =>
  lowerFirst(header.replace(/-(.)/g, (_, letter: string) => letter.toUpperCase()));

/** The member name for a wire value: "TIME_CREATED" is `TimeCreated`, "LAST_24HR" is `Last24Hr`. */
export type MemberName<
  Text extends string,
  Word extends string = '',
  Name extends string = '',
> = Text extends `${infer Char}${infer Rest}`
  ? Char extends Digit
    ? MemberName<Rest, `${Word}${Char}`, Name>
    : Uppercase<Char> extends Lowercase<Char>
      ? MemberName<Rest, '', `${Name}${MemberWord<Word>}`>
      : Word extends `${string}${Digit}`
        ? MemberName<Rest, Char, `${Name}${MemberWord<Word>}`>
        : MemberName<Rest, `${Word}${Char}`, Name>
  : `${Name}${MemberWord<Word>}`;
type Digit = '0' | '1' | '2' | '3' | '4' | '5' | '6' | '7' | '8' | '9';
/**
 * A word in a single case is normalised, "TIME" to "Time", while a mixed one such as "dbNode"
 * keeps its inner capitals and becomes "DbNode".
 */
type MemberWord<Word extends string> = Word extends Uppercase<Word> | Lowercase<Word>
  ? Capitalize<Lowercase<Word>>
  : Capitalize<Word>;

/**
 * Must agree with `MemberName`. "LAST_24HR" first becomes "LAST_24 HR", then splits into "LAST",
 * "24" and "HR". A digit after letters starts no new word, so "OL8" gives "Ol8".
 */
export const memberName = (text: string): string =>
  text
    .replace(/([0-9])(?=[A-Za-z])/g, '$1 ')
    .split(/[^A-Za-z0-9]+/)
    .map((word) => upperFirst(word === word.toUpperCase() ? word.toLowerCase() : word))
    .join('');
