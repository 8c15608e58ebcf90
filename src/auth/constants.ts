export const authConstants = {
  rsaAlgorithm: 'RSASSA-PKCS1-v1_5',
  rsaHashAlgorithm: 'SHA-256',
  rsaBits: 2048,
  /** The error message when the user already has the maximum number of keys. */
  limitError: 'Limit Exceeded',
  JWK: 'jwk',
  /** How an account signs in: through the browser, or with an API key that this device holds. */
  AuthAccountType: { PELM: 'Pelm', API: 'API' },
  /** Object storage URLs (namespace, bucket, object), which are sent without a trailing slash. */
  specialUrlsRegex: [/^.*\/n.*\/b.*\/o.*\/$/],
  /** A DELETE whose URL contains one of these gets no-cache headers when the feature flag is on. */
  specialDeleteApis: ['loadbalancer'],
} as const;

export const { AuthAccountType } = authConstants;

export const CONTENT_LENGTH = 'content-length';
export const DIGEST = 'x-content-sha256';
export const CACHE_CONTROL = 'cache-control';
export const NO_STORE = 'no-store';
export const IF_MATCH = 'if-match';
export const IF_NONE_MATCH = 'if-none-match';
export const X_DATE = 'x-date';
export const HOST = 'host';
export const HXR_REQUEST_ID = 'hxr-request-id';
export const CONTENT_TYPE = 'content-type';
export const JSON_CONTENT_TYPE = 'application/json';
