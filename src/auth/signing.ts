import {
  authConstants,
  CONTENT_LENGTH,
  CONTENT_TYPE,
  DIGEST,
  HOST,
  JSON_CONTENT_TYPE,
  X_DATE,
} from './constants';
import { fromPem } from './pem';

/** The service looks up the public key by `keyId`. */
export interface SigningKey {
  keyId: string;
  privateKey: CryptoKey;
}

export interface SigningResult {
  /** The original request, with the headers that signing added. */
  request: Request;
  signingString: string;
  orderedHeaders: string[];
  /** The body that was hashed, reused for the copy that is sent. */
  body?: ArrayBuffer;
}

export interface AuthorizationContext {
  materials: { materials: { privateKey: CryptoKey; publicKey: CryptoKey }; securityToken: string };
  request: Request;
}

export interface Authorization extends SigningResult {
  signature: string;
  /** The copy of the request that gets the signature and is sent. */
  copy: Request;
}

/** Normalizes an SDK URL: the services expect the path to end in "/", even before a query. */
export function removeUnwantedChars(url: string): string {
  let text = url.replace('&&', '&').replace('?', '/?').replace(/&+$/, '');
  if (!text.includes('?')) text += '/';
  return text.replace(/\?$/, '');
}

/** Removes the trailing slash from object storage URLs. Must be applied to both the signed and the sent URL. */
export function handleSigningSpecialUrls(url: string): string {
  return authConstants.specialUrlsRegex.some((pattern) => pattern.test(url)) ? url.slice(0, -1) : url;
}

const hasBody = ({ method }: Request): boolean => ['put', 'post', 'patch'].includes(method.toLowerCase());

export const str2ab = (text: string): Uint8Array<ArrayBuffer> => new TextEncoder().encode(text);

/** For keys, digests and signatures only: large inputs would exceed the argument limit of `fromCharCode`. */
export const toBase64 = (bytes: ArrayBuffer): string => btoa(String.fromCharCode(...new Uint8Array(bytes)));

export async function digestContent(bytes: BufferSource): Promise<string> {
  return toBase64(await crypto.subtle.digest(authConstants.rsaHashAlgorithm, bytes));
}

/**
 * One line each for the request target, the host and every header. Adds missing required headers to
 * `request`.
 */
export async function createSigningString(request: Request): Promise<SigningResult> {
  const { host, pathname, search } = new URL(handleSigningSpecialUrls(request.url));
  const orderedHeaders: string[] = [];
  const lines: string[] = [];
  const addLine = (name: string, value: string) => {
    orderedHeaders.push(name);
    lines.push(`${name}: ${value}`);
  };
  addLine('(request-target)', `${request.method.toLowerCase()} ${pathname}${search}`);
  addLine(HOST, host);
  const { headers } = request;
  if (!headers.has(X_DATE)) headers.set(X_DATE, new Date().toUTCString());
  let body: ArrayBuffer | undefined;
  if (hasBody(request)) {
    body = await request.clone().arrayBuffer();
    headers.set(DIGEST, await digestContent(body));
    // `fetch` sends the true length itself. A length set by the caller would be signed a second time.
    headers.delete(CONTENT_LENGTH);
    addLine(CONTENT_LENGTH, String(body.byteLength));
    if (!headers.has(CONTENT_TYPE)) headers.set(CONTENT_TYPE, JSON_CONTENT_TYPE);
  }
  headers.forEach((value, name) => {
    addLine(name.toLowerCase(), value);
  });
  return { request, signingString: lines.join('\n'), orderedHeaders, body };
}

/** A DELETE's body is sent, but the signature doesn't cover it. */
async function unsignedBodyOf(request: Request): Promise<ArrayBuffer | undefined> {
  if (request.method.toLowerCase() !== 'delete') return undefined;
  const body = await request.clone().arrayBuffer();
  return body.byteLength ? body : undefined;
}

async function authorize(request: Request, privateKey: CryptoKey): Promise<Authorization> {
  const result = await createSigningString(request);
  const body = result.body ?? (await unsignedBodyOf(request));
  const text = str2ab(result.signingString);
  const signing = crypto.subtle.sign(authConstants.rsaAlgorithm, privateKey, text);
  // Built from its parts, because `clone()` gives a stream body that not every server accepts.
  const { url, method, headers } = request;
  const copy = new Request(handleSigningSpecialUrls(url), { method, headers, body });
  return { ...result, copy, signature: toBase64(await signing) };
}

function attach({ copy, orderedHeaders, signature }: Authorization, keyId: string): Request {
  const headers = orderedHeaders.join(' ');
  copy.headers.set(
    'Authorization',
    `Signature keyId="${keyId}",version="1",algorithm="rsa-sha256",headers="${headers}",signature="${signature}"`,
  );
  return copy;
}

/** A copy of the request, signed with an API key. */
export async function signWithKey(request: Request, { keyId, privateKey }: SigningKey): Promise<Request> {
  return attach(await authorize(request, privateKey), keyId);
}

/** Signs with a browser sign-on's key and token. Reads them per request, because the token gets refreshed. */
export class SignedRequestAuthorizer {
  constructor(
    readonly contextFactory: {
      createAuthorizationContext(request: Request): Promise<AuthorizationContext>;
    },
  ) {}

  createAuthorization({ request, materials }: AuthorizationContext): Promise<Authorization> {
    return authorize(request, materials.materials.privateKey);
  }

  async attachAuthorization(
    { materials }: AuthorizationContext,
    authorization: Authorization,
  ): Promise<Request> {
    return attach(authorization, `ST$${materials.securityToken}`);
  }
}

/** Used for both the browser sign-on and automatic sign-in. */
export function generateKeyPair(): Promise<CryptoKeyPair> {
  const { rsaAlgorithm: name, rsaHashAlgorithm: hash, rsaBits: modulusLength } = authConstants;
  const publicExponent = Uint8Array.of(1, 0, 1);
  return crypto.subtle.generateKey({ name, hash, modulusLength, publicExponent }, true, ['sign', 'verify']);
}

/** Accepts PKCS#8, and the PKCS#1 that earlier releases stored. */
export async function convertPrivateKeyToCryptoKey(pem: string): Promise<CryptoKey> {
  const { rsaAlgorithm: name, rsaHashAlgorithm: hash } = authConstants;
  return crypto.subtle.importKey('pkcs8', fromPem(pem), { name, hash }, true, ['sign']);
}

export async function createSessionRequestId(sessionId: string): Promise<string> {
  return `${sessionId}/${crypto.randomUUID().replaceAll('-', '')}`;
}
