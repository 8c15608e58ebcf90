/*
 * Checks that API keys outlive a restart of the local cloud, using a real file in a temporary
 * folder. Each `start` builds a new cloud from that same file, so the steps depend on their order:
 * save a key, restore and delete it, then damage the file.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Person, people, removeKey } from './people';
import { restoreKeys } from './savedKeys';
import { newCloud } from './services';
import { storedAccounts } from './storedAccounts';

const folder = mkdtempSync(join(tmpdir(), 'keys-'));
const file = join(folder, 'keys.json');
afterAll(() => rmSync(folder, { recursive: true }));

function start() {
  const cloud = newCloud();
  const save = restoreKeys(cloud, file);
  return { save, tom: people(cloud)[0] as Person };
}
const fingerprints = ({ keys }: Person) => keys.map(({ fingerprint }) => fingerprint);

test('a restart keeps registered keys, forgets deleted ones, and survives a damaged file', () => {
  const first = start();
  storedAccounts(first.tom);
  first.save();

  const second = start();
  expect(fingerprints(second.tom)).toEqual([first.tom.keys[0]?.fingerprint]);
  removeKey(second.tom, fingerprints(second.tom)[0]);
  second.save();
  expect(start().tom.keys).toEqual([]);

  // A lone brace is not valid JSON, so parsing throws; the start must still succeed, with no keys
  // and one warning.
  writeFileSync(file, '{');
  const warn = jest.spyOn(console, 'warn').mockImplementation();
  expect(start().tom.keys).toEqual([]);
  expect(warn).toHaveBeenCalledTimes(1);
});
