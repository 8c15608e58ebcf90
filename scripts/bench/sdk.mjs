/*
 * Measures the SDK's size, the cost of loading it and the speed of its calls. Times are given as
 * ratios to a native operation on the same machine, so that budgets depend less on its speed. The
 * SDK is bundled twice: into a temporary file, which is weighed, loaded by child processes and
 * called in this one, and in memory with a probe in each service file. The file comes first,
 * because its metafile tells which package is the largest and so which one the child processes
 * load.
 */
import { execFileSync } from 'node:child_process';
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { createRequire } from 'node:module';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { runInNewContext } from 'node:vm';
import { gzipSync } from 'node:zlib';
import { build } from 'esbuild';
import { median } from '../median.mjs';
import { timeRatio } from '../timeRatio.mjs';

const root = fileURLToPath(new URL('../..', import.meta.url));

/**
 * The options come last, so a caller chooses where the output goes and may override the defaults.
 */
const bundleSdk = (options) =>
  build({
    absWorkingDir: root,
    entryPoints: ['src/sdk/index.ts'],
    bundle: true,
    minify: true,
    format: 'cjs',
    platform: 'node',
    ...options,
  });

/** The service package that a source file belongs to; undefined for the engine and the index. */
const packageOf = (path) => /src\/sdk\/(?!common\/)(\w+)\//.exec(path.replaceAll('\\', '/'))?.[1];

/**
 * Adds up the bytes that each package's files have in the minified bundle, not in their sources.
 * Files of 300 and 200 bytes in one package outweigh a single file of 400 in another.
 */
function largestPackage(metafile) {
  const sizes = new Map();
  for (const [path, { bytesInOutput }] of Object.entries(Object.values(metafile.outputs)[0].inputs)) {
    const key = packageOf(path);
    // Files of the engine and the index have no key and are left out.
    if (key) sizes.set(key, (sizes.get(key) ?? 0) + bytesInOutput);
  }
  return [...sizes].sort(([, a], [, b]) => b - a)[0][0];
}

/** Loads a bundle in which every file of a service package reports that it ran. */
async function countPackagesEvaluatedByIndex() {
  const reportEvaluation = {
    name: 'report-evaluation',
    setup: ({ onLoad }) =>
      onLoad({ filter: /\.ts$/ }, ({ path }) => {
        const key = packageOf(path);
        // The added statement runs when the module is evaluated, not when it is bundled. For a
        // file outside the packages the result is undefined, and esbuild loads it as usual.
        return key && { contents: `evaluated.add('${key}');\n${readFileSync(path, 'utf8')}`, loader: 'ts' };
      }),
  };
  const { outputFiles } = await bundleSdk({ write: false, plugins: [reportEvaluation] });
  // `evaluated` is a global of this context, where the added statements find it. Node's own
  // globals such as `require` and `process` are absent, so the index has to load without them.
  const context = { module: {}, evaluated: new Set() };
  runInNewContext(outputFiles[0].text, context);
  // Nothing reads a package from the index here, so 0 means that each one waits for its first use.
  return context.evaluated.size;
}

/**
 * Each load is timed in a new process, because a second one in the same process would find the code compiled. The
 * baseline is a `JSON.parse` that takes about 5 ms on a desktop machine.
 */
const loadScript = `
  const [, bundle, key] = process.argv;
  const item = (_, id) => ({ id, name: 'name ' + id, tags: { a: 'b', c: [1, 2, 3] }, state: 'RUNNING' });
  const text = JSON.stringify(Array.from({ length: 10000 }, item));
  const time = (step) => { const start = performance.now(); step(); return performance.now() - start; };
  const heap = () => { gc(); return process.memoryUsage().heapUsed; };
  const baseline = time(() => JSON.parse(text));
  const heapBefore = heap();
  let sdk;
  const indexTime = time(() => { sdk = require(bundle).kyrSdkIndex; }) / baseline;
  const indexMemory = (heap() - heapBefore) / 1e6;
  const packageTime = time(() => sdk[key]) / baseline;
  console.log(JSON.stringify({ indexTime, indexMemory, packageTime }));
`;
/**
 * With `-e` there is no script path in `process.argv`, so the bundle is its second entry.
 * `--expose-gc` provides the `gc()` that the script calls before it reads the heap, so that
 * garbage isn't counted as the index's memory.
 */
const measureLoad = (bundle, key) =>
  JSON.parse(
    execFileSync(process.execPath, ['--expose-gc', '-e', loadScript, bundle, key], { encoding: 'utf8' }),
  );

/** A client whose responses come from memory, so that only the SDK's own time is measured. */
function clientFor({ ComputeClient }, body) {
  // One object serves all calls, and `json` parses the body again each time. Parsing is therefore
  // part of a call's time, as with a real response.
  const response = { status: 200, headers: new Headers({ etag: 'e' }), json: async () => JSON.parse(body) };
  const client = new ComputeClient({ httpClient: { send: async () => response } });
  client.regionId = 'us-iad-1';
  return client;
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
  // The client is given no signer, so the measured call doesn't include a signature. The 1 stands
  // for it: a call that takes 5 % of a signature's time gives 1.05, within the budget of 1.1.
  return 1 + (await timeRatio(500, call, () => crypto.subtle.sign(algorithm.name, privateKey, text)));
}

function readingAgainstParsing(core) {
  // Nested objects and a list are included, so that reading covers more than flat fields.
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
  // The client parses the page too, so a ratio of 1 would mean that the rest costs nothing. A
  // budget of 3 leaves the time of two further parses for it.
  return timeRatio(
    100,
    () => client.listInstances({}),
    () => JSON.parse(page),
  );
}

/** Steering rules are polymorphic, and three of the five subtypes hold two further levels of models. */
function polymorphicDecodingAgainstParsing({ models }) {
  // The index picks the types in turn, so 1,000 rules hold 200 of each.
  const ruleTypes = ['FILTER', 'WEIGHTED', 'LIMIT', 'HEALTH', 'PRIORITY'];
  const answerData = [{ answerCondition: "answer.pool == 'primary'", value: 10 }];
  const rule = (_, index) => ({
    ruleType: ruleTypes[index % ruleTypes.length],
    description: `Rule ${index}`,
    cases: [{ caseCondition: `query.client.asn == ${index}`, answerData }],
    defaultAnswerData: answerData,
  });
  const page = JSON.stringify(Array.from({ length: 1000 }, rule));
  // Parsed once, outside the timing: here the ratio covers decoding alone, unlike the one for
  // instances.
  const records = JSON.parse(page);
  return timeRatio(
    100,
    () => records.map((record) => models.SteeringPolicyRule.getDeserializedJsonObj(record)),
    () => JSON.parse(page),
  );
}

export default async function benchSdk() {
  const directory = mkdtempSync(join(tmpdir(), 'sdk-'));
  try {
    const outfile = join(directory, 'sdk.cjs');
    const { metafile } = await bundleSdk({ outfile, metafile: true });
    // Read as a buffer, so its length counts bytes and not characters.
    const code = readFileSync(outfile);
    const largest = largestPackage(metafile);
    // `execFileSync` blocks, so the nine processes run one at a time and don't compete for the
    // processor.
    const loads = Array.from({ length: 9 }, () => measureLoad(outfile, largest));
    // Each figure gets its own median, so two figures may come from different loads.
    const medianOf = (figure) => median(loads.map((load) => load[figure]));
    // This evaluates both packages in this process, which leaves the load times alone, as they
    // come from child processes.
    const { core, dns } = createRequire(import.meta.url)(outfile).kyrSdkIndex;
    return [
      { name: 'SDK: code, minified', value: code.length / 1000, budget: 500, unit: 'KB' },
      { name: 'SDK: code, compressed', value: gzipSync(code).length / 1000, budget: 80, unit: 'KB' },
      {
        name: 'SDK: packages that the index evaluates',
        value: await countPackagesEvaluatedByIndex(),
        budget: 0,
        unit: '',
      },
      { name: 'SDK: loading the index, against 5 ms', value: medianOf('indexTime'), budget: 2, unit: '×' },
      { name: 'SDK: memory of the index', value: medianOf('indexMemory'), budget: 1, unit: 'MB' },
      {
        name: `SDK: largest package (${largest}), against 5 ms`,
        value: medianOf('packageTime'),
        budget: 2,
        unit: '×',
      },
      {
        name: 'SDK: a signed call against its signature',
        value: await callAgainstSignature(core),
        budget: 1.1,
        unit: '×',
      },
      {
        name: 'SDK: reading 1,000 instances against JSON.parse',
        value: await readingAgainstParsing(core),
        budget: 3,
        unit: '×',
      },
      {
        name: 'SDK: 1,000 polymorphic records against JSON.parse',
        value: await polymorphicDecodingAgainstParsing(dns),
        budget: 2,
        unit: '×',
      },
    ];
  } finally {
    // The awaits in the list above are settled by now, and the directory also goes when one of
    // them fails.
    rmSync(directory, { recursive: true });
  }
}
