const DER_OCTET_STRING = 0x04;
const DER_SEQUENCE = 0x30;

const fromBase64 = (base64: string): Uint8Array<ArrayBuffer> =>
  Uint8Array.from(atob(base64), (character) => character.charCodeAt(0));

/** A DER element: tag, length, content. */
function derElement(tag: number, ...content: Uint8Array[]): Uint8Array<ArrayBuffer> {
  const length = content.reduce((sum, part) => sum + part.length, 0);
  // Lengths from 128 on are written as the number of their bytes (with the top bit set) and then the bytes.
  const size = length < 128 ? [length] : length < 256 ? [0x81, length] : [0x82, length >> 8, length & 0xff];
  const bytes = new Uint8Array(1 + size.length + length);
  bytes.set([tag, ...size]);
  let offset = 1 + size.length;
  for (const part of content) {
    bytes.set(part, offset);
    offset += part.length;
  }
  return bytes;
}

/** The version (0) and rsaEncryption identifier that PKCS#8 puts before a PKCS#1 key. */
const rsaPreamble = Uint8Array.from([
  0x02, 0x01, 0x00, 0x30, 0x0d, 0x06, 0x09, 0x2a, 0x86, 0x48, 0x86, 0xf7, 0x0d, 0x01, 0x01, 0x01, 0x05, 0x00,
]);

/** The PKCS#8 bytes of a private key. */
export function fromPem(pem: string): Uint8Array<ArrayBuffer> {
  const bytes = fromBase64(pem.replace(/-----[^-]+-----|\s/g, ''));
  const isPkcs1 = pem.includes('BEGIN RSA PRIVATE KEY');
  return isPkcs1 ? derElement(DER_SEQUENCE, rsaPreamble, derElement(DER_OCTET_STRING, bytes)) : bytes;
}

export function toPem(label: 'PRIVATE KEY' | 'PUBLIC KEY', base64: string): string {
  const lines = base64.match(/.{1,64}/g) ?? [];
  return [`-----BEGIN ${label}-----`, ...lines, `-----END ${label}-----`, ''].join('\n');
}
