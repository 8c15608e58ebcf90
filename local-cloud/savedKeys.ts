import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import type { Cloud } from './cloud';
import { addKey, people } from './people';

/**
 * Registers the public keys that an earlier run saved in `file`, so that automatic sign-in survives a restart of the
 * development server. Returns a function that saves the keys again if they have changed.
 */
export function restoreKeys(cloud: Cloud, file: string): () => void {
  try {
    const pemsByUser: Record<string, string[]> = existsSync(file)
      ? JSON.parse(readFileSync(file, 'utf8'))
      : {};
    for (const person of people(cloud)) for (const pem of pemsByUser[person.id] ?? []) addKey(person, pem);
  } catch {
    console.warn(`The local cloud could not read the keys in ${file}.`);
  }

  const serialize = () =>
    JSON.stringify(
      Object.fromEntries(
        people(cloud).map(({ id, keys }) => [
          id,
          keys.map(({ publicKey }) => publicKey.export({ type: 'spki', format: 'pem' })),
        ]),
      ),
    );
  let saved = serialize();
  return () => {
    const current = serialize();
    if (current !== saved) writeFileSync(file, current);
    saved = current;
  };
}
