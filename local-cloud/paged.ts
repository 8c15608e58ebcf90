import type { CloudRequest } from './cloud';
import { json } from './response';

/** Answers with the requested page of a list. Only that page's items pass through `toWire`, and then `toBody`. */
export function paged<Item>(
  items: readonly Item[],
  { url }: CloudRequest,
  defaultSize = 100,
  toWire: (item: Item) => unknown = (item) => item,
  toBody: (page: unknown[]) => unknown = (page) => page,
) {
  const from = Number(url.searchParams.get('page') ?? 0);
  const to = from + Number(url.searchParams.get('limit') ?? defaultSize);
  return json(
    toBody(items.slice(from, to).map(toWire)),
    to < items.length ? { 'hxr-next-page': String(to) } : {},
  );
}
