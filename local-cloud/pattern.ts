/**
 * `[METHOD ][HOST]/PATH`, where `{name}` matches one path segment or host label and `*` any
 * text: 'GET /volumes/{volumeId}', 'commercial.{region}.kyr.example/*'. An omitted part matches anything.
 */
export type Pattern = string;

type Address = { method: string; host: string; path: string };

/** The values of the pattern's placeholders, or undefined when the address doesn't match. */
export function match(pattern: Pattern, { method, host, path }: Address): Record<string, string> | undefined {
  const found = matcher(pattern).exec(`${method} ${host}${path}`);
  if (!found) return undefined;
  const names = Object.entries(found.groups ?? {});
  return Object.fromEntries(names.map(([name, text]) => [name, decodeURIComponent(text)]));
}

const matchers = new Map<Pattern, RegExp>();

function matcher(pattern: Pattern): RegExp {
  let found = matchers.get(pattern);
  if (!found) {
    const [, method, host, path] = /^(?:([A-Z]+) )?([^/]*)(.*)$/.exec(pattern) ?? [];
    // The SDK ends every path in a slash, other callers don't.
    const text = `${method ?? '*'} ${host || '*'}${path?.replace(/\/+$/, '') || '/*'}`;
    const source = text
      .replace(/[.+?^$()|[\]\\]/g, '\\$&')
      .replace(/\*/g, '.*')
      .replace(/\{([^}]+)\}/g, '(?<$1>[^/]+?)');
    found = new RegExp(`^${source}/*$`);
    matchers.set(pattern, found);
  }
  return found;
}
