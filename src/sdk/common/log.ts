export interface Logger {
  debug(text: string): void;
  info(text: string): void;
}

/** The clients' shared logger; they stay silent while there is none. */
export const LOG: { logger?: Logger } = {};
