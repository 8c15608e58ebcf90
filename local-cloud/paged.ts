import type { CloudRequest } from './cloud';
import { json } from './response';

/** Answers with the requested page of a list. Only that page's items pass through `toWire`. */
export function paged<Item>(
  items: readonly Item[],
  { url }: CloudRequest,
  defaultSize = 100,
  toWire: (item: Item) => unknown = (item) => item,
) {
  const from = Number(url.searchParams.get('page') ?? 0);
  const to = from + Number(url.searchParams.get('limit') ?? defaultSize);
  return json(items.slice(from, to).map(toWire), to < items.length ? { 'hxr-next-page': String(to) } : {});
}
