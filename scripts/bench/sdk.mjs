import { execFileSync } from 'node:child_process';
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { createRequire } from 'node:module';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { gzipSync } from 'node:zlib';
import { build } from 'esbuild';
import { ratio } from '../ratio.mjs';

const root = fileURLToPath(new URL('../..', import.meta.url));
const median = (values) => values.sort((a, b) => a - b)[values.length >> 1];

/**
 * Loading is measured in processes of its own (a second load in the same one would find everything warm), against
 * parsing a text there that takes a desk machine about 5 ms.
 */
const loading = `
  const item = (_, id) => ({ id, name: 'name ' + id, tags: { a: 'b', c: [1, 2, 3] }, state: 'RUNNING' });
  const text = JSON.stringify(Array.from({ length: 10000 }, item));
  const time = (step) => { const start = performance.now(); step(); return performance.now() - start; };
  const heap = () => { gc(); return process.memoryUsage().heapUsed; };
  const parsing = time(() => JSON.parse(text));
  const before = heap();
  let sdk;
  const door = time(() => { sdk = require(process.argv[1]).kyrSdkIndex; });
  const held = heap() - before;
  const core = time(() => sdk.core);
  console.log(JSON.stringify([door / parsing, held / 1e6, core / parsing]));
`;
const load = (bundle) =>
  JSON.parse(execFileSync(process.execPath, ['--expose-gc', '-e', loading, bundle], { encoding: 'utf8' }));

/** A client whose answers are ready in memory: only the SDK's own share is of interest. */
function clientFor({ ComputeClient }, body) {
  const answer = { status: 200, headers: new Headers({ etag: 'e' }), json: async () => JSON.parse(body) };
  return new ComputeClient({ httpClient: { send: async () => answer } });
}

async function callAgainstSignature(core) {
  const algorithm = {
    name: 'RSASSA-PKCS1-v1_5',
    hash: 'SHA-256',
    modulusLength: 2048,
    publicExponent: new Uint8Array([1, 0, 1]),
  };
  const { privateKey } = await crypto.subtle.generateKey(algorithm, false, ['sign']);
  const text = new TextEncoder().encode('date: today\n(request-target): get /instances\nhost: core');
  const client = clientFor(core, '{"id":"a","lifecycleState":"RUNNING"}');
  const call = () => client.getInstance({ instanceId: 'a' });
  return 1 + (await ratio(500, call, () => crypto.subtle.sign(algorithm.name, privateKey, text)));
}

function readingAgainstParsing(core) {
  const instance = (_, index) => ({
    id: `instance-${index}`,
    displayName: `Machine ${index}`,
    compartmentId: 'compartment',
    availabilityDomain: 'one',
    lifecycleState: 'RUNNING',
    timeCreated: '2026-01-01T00:00:00.000Z',
    definedTags: { owner: { team: 'a' } },
    agentConfig: { isMonitoringDisabled: false, pluginsConfig: [{ name: 'a', desiredState: 'ENABLED' }] },
    availabilityConfig: { recoveryAction: 'RESTORE_INSTANCE' },
    launchOptions: { bootVolumeType: 'ISCSI', firmware: 'UEFI_64' },
    shapeConfig: { kcpus: 2, memoryInGBs: 16 },
    sourceDetails: { sourceType: 'image', imageId: 'image' },
  });
  const page = JSON.stringify(Array.from({ length: 1000 }, instance));
  const client = clientFor(core, page);
  return ratio(
    100,
    () => client.listInstances({}),
    () => JSON.parse(page),
  );
}

export default async function benchSdk() {
  const directory = mkdtempSync(join(tmpdir(), 'sdk-'));
  try {
    const outfile = join(directory, 'sdk.cjs');
    await build({
      entryPoints: [join(root, 'src/sdk/index.ts')],
      bundle: true,
      minify: true,
      format: 'cjs',
      platform: 'node',
      outfile,
    });
    const code = readFileSync(outfile);
    const loads = Array.from({ length: 9 }, () => load(outfile));
    const [door, memory, touch] = [0, 1, 2].map((index) => median(loads.map((values) => values[index])));
    const { core } = createRequire(import.meta.url)(outfile).kyrSdkIndex;
    return [
      { name: 'SDK: loading the front door, against 5 ms', value: door, aim: 2, unit: '×' },
      { name: 'SDK: memory of the front door', value: memory, aim: 1, unit: 'MB' },
      { name: 'SDK: touching core, against 5 ms', value: touch, aim: 6, unit: '×' },
      { name: 'SDK: code, minified', value: code.length / 1000, aim: 500, unit: 'KB' },
      { name: 'SDK: code, compressed', value: gzipSync(code).length / 1000, aim: 70, unit: 'KB' },
      {
        name: 'SDK: a signed call against its signature',
        value: await callAgainstSignature(core),
        aim: 1.1,
        unit: '×',
      },
      {
        name: 'SDK: reading 1,000 instances against JSON.parse',
        value: await readingAgainstParsing(core),
        aim: 3,
        unit: '×',
      },
    ];
  } finally {
    rmSync(directory, { recursive: true });
  }
}
