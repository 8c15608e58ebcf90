import { readFileSync } from 'node:fs';
import { SourceMap } from 'node:module';
import { Script } from 'node:vm';
import type { Engine } from './engine';
import type { OS } from './native/module';

/** A target of scripts/export.mjs. */
export type Build = 'phones' | 'phones-release';

export function bundlePath(build: Build, os: OS): string {
  const { fileMetadata } = JSON.parse(readFileSync(`dist/${build}/metadata.json`, 'utf8'));
  return `dist/${build}/${fileMetadata[os].bundle}`;
}

const scripts = new Map<string, Script>();

export function compile(filename: string): Script {
  const script = scripts.get(filename) ?? new Script(readFileSync(filename, 'utf8'), { filename });
  scripts.set(filename, script);
  return script;
}

const readSourceMap = (path: string) => JSON.parse(readFileSync(`${path}.map`, 'utf8'));
const fromProjectRoot = (source: string) => source.replace(/^\//, '');

/** The source files of all modules in a bundle. */
export const bundledFiles = (path: string): string[] => readSourceMap(path).sources.map(fromProjectRoot);

type Factory = (...parameters: unknown[]) => void;
type Define = (factory: Factory, ...rest: unknown[]) => void;

/** Call before the bundle runs. The result lists the source files of the modules that have been evaluated so far. */
export function watchModules(engine: Engine, path: string): () => string[] {
  const evaluated: number[] = [];
  let count = 0;
  let metroDefine: Define;
  const define: Define = (factory, ...rest) => {
    const index = count++;
    metroDefine(
      (...parameters) => {
        evaluated.push(index);
        factory(...parameters);
      },
      ...rest,
    );
  };
  Object.defineProperty(engine.global, '__d', {
    get: () => define,
    set(value) {
      metroDefine = value;
    },
  });

  return () => {
    const map = new SourceMap(readSourceMap(path));
    const lines = readFileSync(path, 'utf8').split('\n');
    const starts = lines.flatMap((line, number) => (line.startsWith('__d(') ? number : []));
    if (starts.length !== count)
      throw new Error(`${count} modules were defined, but ${starts.length} found.`);
    return evaluated.flatMap((index) => {
      const entry = map.findEntry((starts[index + 1] ?? lines.length) - 1, 0);
      // JSON files and images have no mappings: their entry is that of an earlier module.
      const isOwn = 'originalSource' in entry && entry.generatedLine >= (starts[index] as number);
      return isOwn ? fromProjectRoot(entry.originalSource) : [];
    });
  };
}
