export interface Logger {
  debug(text: string): void;
  info(text: string): void;
}

/** The logger shared by all clients. Nothing is logged while it is unset. */
export const LOG: { logger?: Logger } = {};
