const secret = /private_?key|passw|secret|token$|authori[sz]ation|credential/i;

/**
 * The JSON text of something that is to be logged. Secrets are left out, and so are objects that do something
 * (clients, providers, requests): nobody knows what they hold.
 */
export function toText(value: unknown): string {
  return JSON.stringify(value, (name, member) => {
    if (secret.test(name)) return undefined;
    if (typeof member !== 'object' || member === null || Array.isArray(member)) return member;
    const prototype = Object.getPrototypeOf(member);
    return prototype === null || Object.getPrototypeOf(prototype) === null ? member : undefined;
  });
}

/** An error's own properties, its message and stack among them, which JSON would leave out. */
export function propertiesOf(error: unknown): Record<string, unknown> {
  if (typeof error !== 'object' || error === null) return { message: String(error) };
  const names = Object.getOwnPropertyNames(error);
  return Object.fromEntries(names.map((name) => [name, (error as Record<string, unknown>)[name]]));
}
