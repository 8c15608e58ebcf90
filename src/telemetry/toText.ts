const SECRET_NAME_PATTERN = /private_?key|passw|secret|token$|authori[sz]ation|credential/i;

/**
 * Serializes a value for logging. Omits properties named like secrets, and class instances (clients,
 * providers, requests), which may contain credentials.
 */
export function toText(value: unknown): string {
  return JSON.stringify(value, (name, member) => {
    if (SECRET_NAME_PATTERN.test(name)) return undefined;
    if (typeof member !== 'object' || member === null || Array.isArray(member)) return member;
    const prototype = Object.getPrototypeOf(member);
    return prototype === null || Object.getPrototypeOf(prototype) === null ? member : undefined;
  });
}

/** An error's own properties, including `message` and `stack`, which `JSON.stringify` omits. */
export function propertiesOf(error: unknown): Record<string, unknown> {
  if (typeof error !== 'object' || error === null) return { message: String(error) };
  const names = Object.getOwnPropertyNames(error);
  return Object.fromEntries(names.map((name) => [name, (error as Record<string, unknown>)[name]]));
}
