import { getErrorStatusCode } from 'src/foundation/appUtils';
import { logAllTelemetry, TelemetryType } from 'src/telemetry';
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

/** What a request is signed with. The service finds the public half by the key id. */
export interface SigningKey {
  keyId: string;
  privateKey: CryptoKey;
}

export interface SigningResult {
  /** The request that was given, with the headers that signing added. */
  request: Request;
  signingString: string;
  orderedHeaders: string[];
}

export interface AuthorizationContext {
  materials: { materials: { privateKey: CryptoKey; publicKey: CryptoKey }; securityToken: string };
  request: Request;
}

export interface Authorization {
  orderedHeaders: string[];
  signingString: string;
  signature: string;
}

/** The form in which the services expect a URL of the SDK: the path ends in "/", before a query too. */
export function removeUnwantedChars(url: string): string {
  let text = url.replace('&&', '&').replace('?', '/?').replace(/&+$/, '');
  if (!text.includes('?')) text += '/';
  return text.replace(/\?$/, '');
}

type SpecialUrlMetric = `SIGNING_ERROR_SPECIAL_HANDLING_${'ATTACH_AUTH' | 'URL_PARAM'}`;

/**
 * Takes the "/" at its end off the URL of an object, given by itself or with its request. What is signed and what is
 * sent both go through here. After a failure, which it reports, there is nothing to send.
 */
export function handleSigningSpecialUrls(
  metricName: SpecialUrlMetric,
  target: { url: string },
): Promise<string | undefined>;
export function handleSigningSpecialUrls(
  metricName: SpecialUrlMetric,
  target: { request: Request },
): Promise<Request | undefined>;
export async function handleSigningSpecialUrls(
  metricName: SpecialUrlMetric,
  target: { url: string } | { request: Request },
): Promise<string | Request | undefined> {
  const url = 'url' in target ? target.url : target.request.url;
  try {
    const special = authConstants.specialUrlsRegex.some((pattern) => pattern.test(url));
    if ('url' in target) return special ? url.slice(0, -1) : url;
    const { request } = target;
    if (!special) return request;
    const { method, headers, signal } = request;
    const body = hasBody(request) ? await request.arrayBuffer() : undefined;
    return new Request(url.slice(0, -1), { method, headers, signal, body });
  } catch (errorObject) {
    logAllTelemetry(metricName, TelemetryType.Error, {
      errorObject: errorObject as Error,
      metricStatusCode: getErrorStatusCode(errorObject),
      requestUrl: url,
    });
    return undefined;
  }
}

const hasBody = ({ method }: Request): boolean => ['put', 'post', 'patch'].includes(method.toLowerCase());

export const str2ab = (text: string): Uint8Array<ArrayBuffer> => new TextEncoder().encode(text);

export const toBase64 = (bytes: ArrayBuffer): string =>
  btoa(Array.from(new Uint8Array(bytes), (byte) => String.fromCharCode(byte)).join(''));

export async function digestContent(bytes: BufferSource): Promise<string> {
  return toBase64(await crypto.subtle.digest(authConstants.rsaHashAlgorithm, bytes));
}

/** One line for the target, the host and each header that the request carries; signing adds what is missing. */
export async function createSigningString(request: Request): Promise<SigningResult> {
  const url = await handleSigningSpecialUrls('SIGNING_ERROR_SPECIAL_HANDLING_URL_PARAM', {
    url: request.url,
  });
  const { host, pathname, search } = new URL(url as string);
  const lines = [
    ['(request-target)', `${request.method.toLowerCase()} ${pathname}${search}`],
    [HOST, host],
  ];
  if (!request.headers.has(X_DATE)) request.headers.set(X_DATE, new Date().toUTCString());
  if (hasBody(request)) {
    const body = await request.clone().arrayBuffer();
    request.headers.set(DIGEST, await digestContent(body));
    lines.push([CONTENT_LENGTH, String(body.byteLength)]);
    if (!request.headers.has(CONTENT_TYPE)) request.headers.set(CONTENT_TYPE, JSON_CONTENT_TYPE);
  }
  request.headers.forEach((value, name) => {
    lines.push([name.toLowerCase(), value]);
  });
  return {
    request,
    signingString: lines.map(([name, value]) => `${name}: ${value}`).join('\n'),
    orderedHeaders: lines.map(([name = '']) => name),
  };
}

async function authorize(request: Request, privateKey: CryptoKey): Promise<Authorization> {
  const { signingString, orderedHeaders } = await createSigningString(request);
  const signature = await crypto.subtle.sign(authConstants.rsaAlgorithm, privateKey, str2ab(signingString));
  return { signingString, orderedHeaders, signature: toBase64(signature) };
}

async function attach(request: Request, keyId: string, authorization: Authorization): Promise<Request> {
  const signed = request.clone();
  const headers = authorization.orderedHeaders.join(' ');
  signed.headers.set(
    'Authorization',
    `Signature keyId="${keyId}",version="1",algorithm="rsa-sha256",headers="${headers}",signature="${authorization.signature}"`,
  );
  const toSend = await handleSigningSpecialUrls('SIGNING_ERROR_SPECIAL_HANDLING_ATTACH_AUTH', {
    request: signed,
  });
  if (!toSend) throw new Error('The signed request could not be made ready to send.');
  return toSend;
}

/** A copy of the request, signed with an API key. */
export async function signWithKey(request: Request, { keyId, privateKey }: SigningKey): Promise<Request> {
  return attach(request, keyId, await authorize(request, privateKey));
}

/** Signs with the key and the token of a browser sign-on, as they are at the moment of signing. */
export class SignedRequestAuthorizer {
  constructor(
    readonly contextFactory: {
      createAuthorizationContext(request: Request): Promise<AuthorizationContext>;
    },
  ) {}

  createAuthorization({ request, materials }: AuthorizationContext): Promise<Authorization> {
    return authorize(request, materials.materials.privateKey);
  }

  attachAuthorization(
    { request, materials }: AuthorizationContext,
    authorization: Authorization,
  ): Promise<Request> {
    return attach(request, `ST$${materials.securityToken}`, authorization);
  }
}

/** Takes both forms of a PEM key: PKCS#8, and the PKCS#1 that earlier releases stored. */
export async function convertPrivateKeyToCryptoKey(pem: string): Promise<CryptoKey> {
  const { rsaAlgorithm: name, rsaHashAlgorithm: hash } = authConstants;
  return crypto.subtle.importKey('pkcs8', fromPem(pem), { name, hash }, true, ['sign']);
}

export async function createSessionRequestId(sessionId: string): Promise<string> {
  return `${sessionId}/${crypto.randomUUID().replaceAll('-', '')}`;
}
