/**
 * Validators for `load` functions: a malformed response fails the load instead of crashing the screen. They throw what `JSON.parse`
 * throws.
 */

type TextField<Item> = {
  [Field in keyof Item]-?: NonNullable<Item[Field]> extends string ? Field : never;
}[keyof Item] &
  string;

/** A field that must be a string; with "?" it may also be absent or null. */
type TextRule<Item> = TextField<Item> | `${TextField<Item>}?`;

/** Throws unless the response is an object whose `textFields` are strings. */
export function requireRecord<Item extends object>(response: unknown, ...textFields: TextRule<Item>[]): Item {
  if (typeof response !== 'object' || response === null || Array.isArray(response)) {
    throw new SyntaxError('The response is not a record.');
  }
  for (const rule of textFields) {
    const field = rule.replace('?', '');
    const value = (response as Record<string, unknown>)[field];
    const mayBeAbsent = rule.endsWith('?');
    if (typeof value !== 'string' && !(mayBeAbsent && value == null)) {
      throw new SyntaxError(`The response's "${field}" is not a string.`);
    }
  }
  return response as Item;
}

/** Throws unless the response is an array whose items all pass `requireRecord`. */
export function requireList<Item extends object>(response: unknown, ...textFields: TextRule<Item>[]): Item[] {
  if (!Array.isArray(response)) throw new SyntaxError('The response is not a list.');
  return response.map((item) => requireRecord<Item>(item, ...textFields));
}
