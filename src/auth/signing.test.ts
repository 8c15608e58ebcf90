/** @jest-environment node */
import { createSigningString } from './signing';

test.each(['3', '99'])(
  'signs the true length once when the caller sends content-length %s',
  async (length) => {
    const { request, signingString } = await createSigningString(
      new Request('https://keys.example/restoreFromFile', {
        method: 'POST',
        headers: { 'content-length': length },
        body: Uint8Array.of(255, 0, 128),
      }),
    );
    expect(signingString.match(/^content-length.*/gm)).toEqual(['content-length: 3']);
    expect(request.headers.has('content-length')).toBe(false);
  },
);
