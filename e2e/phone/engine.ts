import { createContext, runInContext, type Script } from 'node:vm';

/** What V8 has and Hermes lacks. */
const MISSING_IN_HERMES = [
  'console',
  'Array.fromAsync',
  'Array.prototype.toSorted',
  'Object.groupBy',
  'Map.groupBy',
  'RegExp.escape',
  'Uint8Array.fromBase64',
  'Uint8Array.prototype.toBase64',
  'Iterator',
  'WebAssembly',
  ...['DisplayNames', 'ListFormat', 'Locale', 'PluralRules', 'RelativeTimeFormat', 'Segmenter'].map(
    (name) => `Intl.${name}`,
  ),
];

export type Bytes = ArrayBuffer | ArrayBufferView;

export const toBuffer = (bytes: Bytes): Buffer =>
  ArrayBuffer.isView(bytes)
    ? Buffer.from(bytes.buffer, bytes.byteOffset, bytes.byteLength)
    : Buffer.from(bytes);

/** The app's JavaScript engine: an empty context, which has the language and none of Node's `URL`, `fetch` or `crypto`. */
export class Engine {
  private readonly context = createContext();
  /** The app's global object. */
  readonly global: typeof globalThis & Record<string, unknown> = runInContext('globalThis', this.context);
  /** Errors that nobody caught. Unhandled rejections are not among them: Jest fails the test for those itself. */
  readonly errors: string[] = [];
  isRunning = true;
  private isFrozen = false;
  private readonly waiting: (() => void)[] = [];

  constructor() {
    for (const name of MISSING_IN_HERMES) runInContext(`delete globalThis.${name}`, this.context);
    const iteratorPrototype = runInContext('[].values().__proto__.__proto__', this.context);
    for (const helper of Object.getOwnPropertyNames(iteratorPrototype)) delete iteratorPrototype[helper];

    const encode = (text = '') => new this.global.Uint8Array(Buffer.from(text));
    this.define({
      HermesInternal: { hasPromise: () => true, enablePromiseRejectionTracker() {} },
      TextEncoder: class {
        encode = encode;
      },
      atob,
      btoa,
    });
  }

  define(globals: Record<string, unknown>): void {
    Object.assign(this.global, globals);
  }

  run(script: Script): void {
    script.runInContext(this.context);
  }

  /** Calls into the app, as the native side does for a timer or an event. */
  call(callback: () => void): void {
    if (!this.isRunning) return;
    if (this.isFrozen) {
      this.waiting.push(callback);
      return;
    }
    try {
      callback();
    } catch (error) {
      this.report(error);
    }
  }

  /** The system suspends the process: the native side's calls wait until `thaw`. */
  freeze(): void {
    this.isFrozen = true;
  }

  thaw(): void {
    this.isFrozen = false;
    for (const callback of this.waiting.splice(0)) this.call(callback);
  }

  report(error: unknown): void {
    this.errors.push((error as Error | undefined)?.stack ?? String(error));
  }

  /** An asynchronous native method: it settles in a later task, and never once the app has been stopped. */
  async<T>(work: () => T | Promise<T>): Promise<T> {
    return new this.global.Promise((resolve, reject) => {
      setImmediate(async () => {
        if (!this.isRunning) return;
        try {
          const result = await work();
          this.call(() => resolve(result));
        } catch (error) {
          this.call(() => reject(new this.global.Error((error as Error).message)));
        }
      });
    });
  }

  /** A copy that passes the app's `instanceof ArrayBuffer`. */
  arrayBuffer(bytes: Uint8Array): ArrayBuffer {
    return new this.global.Uint8Array(bytes).buffer;
  }
}
