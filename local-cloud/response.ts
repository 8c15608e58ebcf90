/** An HTTP response. For JSON with status 200, a handler just returns the value instead. */
export class CloudResponse {
  constructor(
    readonly status: number,
    readonly body: unknown = '',
    readonly headers: Record<string, string> = {},
  ) {}

  /** The serialized body. */
  get bytes(): Buffer {
    if (this.body instanceof Uint8Array) return Buffer.from(this.body);
    return Buffer.from(typeof this.body === 'string' ? this.body : JSON.stringify(this.body));
  }
}

export const json = (body: unknown, headers: Record<string, string> = {}, status = 200) =>
  new CloudResponse(status, JSON.stringify(body), { 'content-type': 'application/json', ...headers });

export const htmlPage = (html: string) =>
  new CloudResponse(200, `<!doctype html><meta name="viewport" content="width=device-width">${html}`, {
    'content-type': 'text/html; charset=utf-8',
  });

export const redirect = (url: string) => new CloudResponse(302, '', { location: url });

/** An error response. Handlers may return it or throw it. */
export const errorResponse = (status: number, code: string, message = code) =>
  json({ code, message }, {}, status);

/** Services don't reveal whether something is missing or belongs to somebody else. */
export const notFound = () => errorResponse(404, 'NotAuthorizedOrNotFound');
