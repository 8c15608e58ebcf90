import { createHash, createPublicKey, generateKeyPairSync, randomFillSync, sign } from 'node:crypto';
import { type Bytes, type Engine, toBuffer } from '../engine';
import { type Modules, stub, versionOf } from './module';

/** The native objects of react-native-quick-crypto that RSA keys, hashes and signatures need. */
export function cryptoModules(engine: Engine): Modules {
  const decode = (text: string, encoding: BufferEncoding) => engine.arrayBuffer(Buffer.from(text, encoding));

  const hybridObjects: Record<string, () => object> = {
    Utils: () => ({
      bufferToString: (bytes: Bytes, encoding: BufferEncoding, start?: number, end?: number) =>
        toBuffer(bytes).toString(encoding, start, end),
      stringToBuffer: decode,
    }),

    Random: () => ({
      randomFillSync(bytes: ArrayBuffer, offset: number, size: number) {
        randomFillSync(toBuffer(bytes), offset, size);
        return bytes;
      },
    }),

    Hash() {
      let hash: ReturnType<typeof createHash>;
      return {
        createHash(algorithm: string) {
          hash = createHash(algorithm);
        },
        update: (data: Bytes | string) => void hash.update(typeof data === 'string' ? data : toBuffer(data)),
        digest: () => engine.arrayBuffer(hash.digest()),
      };
    },

    SignHandle() {
      let algorithm: string;
      const chunks: Buffer[] = [];
      return {
        init(name: string) {
          algorithm = name;
        },
        update: (data: Bytes) => void chunks.push(toBuffer(data)),
        sign: (key: { der(): Buffer }) =>
          engine.arrayBuffer(
            sign(algorithm, Buffer.concat(chunks), { key: key.der(), format: 'der', type: 'pkcs8' }),
          ),
      };
    },

    RsaKeyPair() {
      let modulusLength: number;
      let pair: { publicKey: Buffer; privateKey: Buffer };
      return stub({
        setModulusLength(bits: number) {
          modulusLength = bits;
        },
        generateKeyPair: () =>
          engine.async(() => {
            pair = generateKeyPairSync('rsa', {
              modulusLength,
              publicKeyEncoding: { format: 'der', type: 'spki' },
              privateKeyEncoding: { format: 'der', type: 'pkcs8' },
            });
          }),
        getPublicKey: () => engine.arrayBuffer(pair.publicKey),
        getPrivateKey: () => engine.arrayBuffer(pair.privateKey),
      });
    },

    KeyObjectHandle() {
      let der: Buffer;
      return {
        der: () => der,
        init(_keyType: number, bytes: Bytes) {
          der = Buffer.from(toBuffer(bytes));
          return true;
        },
        getAsymmetricKeyType: () => 'rsa',
        keyDetail: () => ({ modulusLength: 2048, publicExponent: 65537 }),
        exportKey: () => engine.arrayBuffer(der),
        exportJwk: (fields: object) => ({
          ...fields,
          ...createPublicKey({ key: der, format: 'der', type: 'spki' }).export({ format: 'jwk' }),
        }),
      };
    },
  };

  const NitroModulesProxy = stub({
    version: versionOf('react-native-nitro-modules'),
    createHybridObject: (name: string) =>
      hybridObjects[name]?.() ??
      stub({}, (method) => () => {
        throw new Error(`The test rig has no ${name}.${method}.`);
      }),
    box: (value: unknown) => ({ unbox: () => value }),
  });

  return {
    NitroModules: { install: () => engine.define({ NitroModulesProxy }) },
    QuickBase64: {
      base64FromArrayBuffer: (bytes: Bytes, urlSafe: boolean) =>
        toBuffer(bytes).toString(urlSafe ? 'base64url' : 'base64'),
      base64ToArrayBuffer: (text: string) => decode(text, 'base64'),
    },
  };
}
