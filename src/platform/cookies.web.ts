import type { clearCookies as Type } from './cookies';

export const clearCookies = (async () => {
  for (const cookie of document.cookie.split('; ')) {
    // biome-ignore lint/suspicious/noDocumentCookie: not every browser has the newer cookie store.
    document.cookie = `${cookie.split('=')[0]}=; path=/; max-age=0`;
  }
}) satisfies typeof Type;
