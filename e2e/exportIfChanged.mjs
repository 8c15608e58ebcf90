/*
 * Compares the newest modification time among the app's sources with that of a target's
 * metadata.json under `dist`, and runs the export script only when a source is newer.
 */
import { execFileSync } from 'node:child_process';
import { readdirSync, statSync } from 'node:fs';
import { join } from 'node:path';

const sources = [
  'src',
  'index.ts',
  'app.json',
  'metro.config.js',
  'package.json',
  'package-lock.json',
  'scripts/export.mjs',
  'e2e/phone/release.json',
];

/**
 * A missing path counts as 0, so a target that was never exported is out of date. A directory's
 * own time counts too, because it changes when an entry is removed.
 */
const lastModified = (path) => {
  const stat = statSync(path, { throwIfNoEntry: false });
  if (!stat?.isDirectory()) return stat?.mtimeMs ?? 0;
  return Math.max(stat.mtimeMs, ...readdirSync(path).map((name) => lastModified(join(path, name))));
};

/** Exports a target of scripts/export.mjs when the app's sources have changed since the last time. */
export function exportIfChanged(target) {
  if (lastModified(`dist/${target}/metadata.json`) >= Math.max(...sources.map(lastModified))) return;
  execFileSync(process.execPath, ['scripts/export.mjs', target], { stdio: ['ignore', 'pipe', 2] });
}
