import type { Engine } from '../engine';
import { type Modules, withConstants } from './module';

type Blob = { blobId: string };
type Part = { type: 'string'; data: string } | { type: 'blob'; data: Blob };

/** React Native's `Request` reads its body through a `Blob` and a `FileReader`, whose bytes are kept natively. */
export function blobModules(engine: Engine): Modules {
  const blobs = new Map<string, Buffer>();
  const bytesOf = ({ blobId }: Blob) => blobs.get(blobId) as Buffer;
  const bytesOfPart = (part: Part) => (part.type === 'string' ? Buffer.from(part.data) : bytesOf(part.data));
  return {
    BlobModule: withConstants(
      { BLOB_URI_SCHEME: 'blob' },
      {
        createFromParts: (parts: Part[], id: string) => blobs.set(id, Buffer.concat(parts.map(bytesOfPart))),
      },
    ),
    FileReaderModule: {
      readAsText: (blob: Blob) => engine.async(() => bytesOf(blob).toString()),
      readAsDataURL: (blob: Blob) =>
        engine.async(() => `data:application/octet-stream;base64,${bytesOf(blob).toString('base64')}`),
    },
  };
}
