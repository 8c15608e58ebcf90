/** Checks for `load` functions: a malformed answer fails the load instead of crashing the screen that shows it. */

type TextField<Item> = {
  [Field in keyof Item]-?: NonNullable<Item[Field]> extends string ? Field : never;
}[keyof Item] &
  string;

/** A field that must be a string; with "?" it may also be absent or null. */
type TextRule<Item> = TextField<Item> | `${TextField<Item>}?`;

/** The answer as a record. Throws unless it is an object whose `textFields` are strings. */
export function requireRecord<Item extends object>(answer: unknown, ...textFields: TextRule<Item>[]): Item {
  if (typeof answer !== 'object' || answer === null || Array.isArray(answer)) {
    throw new Error('The answer is not a record.');
  }
  for (const rule of textFields) {
    const field = rule.replace('?', '');
    const value = (answer as Record<string, unknown>)[field];
    const mayBeAbsent = rule.endsWith('?');
    if (typeof value !== 'string' && !(mayBeAbsent && value == null)) {
      throw new Error(`The answer's "${field}" is not a text.`);
    }
  }
  return answer as Item;
}

/** The answer as a list. Throws unless it is an array whose items all pass `requireRecord`. */
export function requireList<Item extends object>(answer: unknown, ...textFields: TextRule<Item>[]): Item[] {
  if (!Array.isArray(answer)) throw new Error('The answer is not a list.');
  return answer.map((item) => requireRecord<Item>(item, ...textFields));
}
