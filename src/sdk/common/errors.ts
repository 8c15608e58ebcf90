/** A service's error response. It holds nothing of the request, whose headers contain the signature. */
export class KyrError extends Error {
  override readonly name = 'KyrError';

  constructor(
    readonly statusCode: number,
    /** The `code` of the service's error document, when it sent one. */
    readonly serviceCode: string | undefined,
    message: string,
    readonly hxrRequestId?: string,
  ) {
    super(message);
  }
}

/** The HTTP client couldn't send the request at all, e.g. without a session. Never retried. */
export class NotSentError extends Error {}

/** Runs a signer. Its failure becomes a `NotSentError`, so that it isn't retried like a lost connection. */
export async function signOrFail<Signed>(sign: () => Promise<Signed>): Promise<Signed> {
  try {
    return await sign();
  } catch (cause) {
    if (cause instanceof NotSentError) throw cause;
    throw new NotSentError(`The request could not be signed: ${(cause as Error)?.message ?? cause}`, {
      cause,
    });
  }
}

/** Builds the error for a status outside 200 to 299. The body need not be JSON. */
export async function handleErrorResponse(response: Response): Promise<KyrError> {
  const document = await response.json().catch(() => undefined);
  const text = (value: unknown) => (typeof value === 'string' && value ? value : undefined);
  return new KyrError(
    response.status,
    text(document?.code),
    text(document?.message) ?? `The service answered with status ${response.status}.`,
    response.headers.get('hxr-request-id') ?? undefined,
  );
}
