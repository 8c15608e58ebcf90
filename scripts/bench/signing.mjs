/*
 * Compares signing a whole request with a bare RSA signature, so the ratio shows what the work
 * around the signature costs. The signer is bundled from TypeScript into a temporary file and
 * loaded from there. The measurement serves the benchmark runner and also works as a script of its
 * own.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { createRequire } from 'node:module';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { build } from 'esbuild';
import { timeRatio } from '../timeRatio.mjs';

const root = fileURLToPath(new URL('../..', import.meta.url));

async function loadSigner() {
  const directory = mkdtempSync(join(tmpdir(), 'signing-'));
  try {
    const outfile = join(directory, 'signing.cjs');
    const entryPoints = [join(root, 'src/auth/signing.ts')];
    await build({ entryPoints, bundle: true, format: 'cjs', platform: 'node', outfile });
    // `require` reads and runs the file synchronously, so it can be deleted right after.
    return createRequire(import.meta.url)(outfile);
  } finally {
    rmSync(directory, { recursive: true });
  }
}

export default async function measureSigning() {
  const { createSigningString, signWithKey } = await loadSigner();
  const name = 'RSASSA-PKCS1-v1_5';
  const { privateKey } = await crypto.subtle.generateKey(
    { name, hash: 'SHA-256', modulusLength: 2048, publicExponent: Uint8Array.of(1, 0, 1) },
    false,
    ['sign'],
  );
  const request = new Request('https://core.eu-1.kyr.example/20160918/instances/?compartmentId=a');
  // The baseline signs the text that the signer builds for this request, so both sides hash the
  // same input.
  const text = new TextEncoder().encode((await createSigningString(request)).signingString);
  const value = await timeRatio(
    3000,
    () => signWithKey(request, { keyId: 'tenancy/user/fingerprint', privateKey }),
    () => crypto.subtle.sign(name, privateKey, text),
  );
  return [{ name: 'Signing a request against crypto.subtle.sign', value, budget: 1.2, unit: '×' }];
}

if (process.argv[1] === fileURLToPath(import.meta.url)) console.table(await measureSigning());
