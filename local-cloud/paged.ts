import { json } from './answer';
import type { CloudRequest } from './cloud';

/** The page of a list that a request asks for, and where the next one begins. */
export function paged(items: readonly unknown[], { url }: CloudRequest, usualSize = 100) {
  const from = Number(url.searchParams.get('page') ?? 0);
  const to = from + Number(url.searchParams.get('limit') ?? usualSize);
  return json(items.slice(from, to), to < items.length ? { 'hxr-next-page': String(to) } : {});
}
