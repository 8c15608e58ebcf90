/** What a call rejects with when the service refuses it. It holds nothing of the request: headers carry signatures. */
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

/** What an HTTP client rejects with when it can't even send, as without a session: trying again would change nothing. */
export class NotSentError extends Error {}

/** The error that stands for an answer outside 200 to 299, whether or not its body is a JSON document. */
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
