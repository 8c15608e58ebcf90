import { spawnSync } from 'node:child_process';
import { readFileSync } from 'node:fs';

/** Installs the dependencies when they are missing or differ from the lock file. */
export function installDependencies() {
  if (isInstalled()) return;
  console.log('Installing the dependencies (once).');
  const { status } = spawnSync('npm', ['ci', '--no-audit', '--no-fund'], { stdio: 'inherit' });
  if (status !== 0) process.exit(1);
}

function isInstalled() {
  const packages = (file) => JSON.parse(readFileSync(file, 'utf8')).packages;
  try {
    const installed = packages('node_modules/.package-lock.json');
    return Object.entries(packages('package-lock.json')).every(
      // Optional packages for other platforms are never installed.
      ([path, { version, optional }]) => !path || optional || installed[path]?.version === version,
    );
  } catch {
    return false;
  }
}
