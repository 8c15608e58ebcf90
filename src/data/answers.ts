/** Checks for `load` functions: a malformed answer fails the load instead of crashing the screen that shows it. */

type TextField<Item> = {
  [Field in keyof Item]-?: NonNullable<Item[Field]> extends string ? Field : never;
}[keyof Item] &
  string;

/** The answer as a record. Throws unless it is an object in which each of `textFields` is a string. */
export function requireRecord<Item extends object>(answer: unknown, ...textFields: TextField<Item>[]): Item {
  if (typeof answer !== 'object' || answer === null || Array.isArray(answer)) {
    throw new Error('The answer is not a record.');
  }
  const missing = textFields.find((field) => typeof (answer as Item)[field] !== 'string');
  if (missing) throw new Error(`The answer lacks the text "${missing}".`);
  return answer as Item;
}

/** The answer as a list. Throws unless it is an array whose items all pass `requireRecord`. */
export function requireList<Item extends object>(answer: unknown, ...textFields: TextField<Item>[]): Item[] {
  if (!Array.isArray(answer)) throw new Error('The answer is not a list.');
  return answer.map((item) => requireRecord<Item>(item, ...textFields));
}
