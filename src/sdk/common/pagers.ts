/**
 * A list request. The pager writes each page's token into the caller's object, because some callers send that
 * object instead of the one passed to their callback.
 */
export interface PageRequest {
  page?: string;
}
export interface PageResponse {
  hxrNextPage?: string;
}
export type FetchPage<ListRequest, Page> = (request: ListRequest) => Promise<Page>;

/**
 * An iteration that fails or stops early leaves its token in the request. The next iteration must not mistake
 * it for a start page set by the caller.
 */
const leftoverTokens = new WeakMap<object, { token: string; startPage: string | undefined }>();

function startPageOf(request: PageRequest): string | undefined {
  const leftover = leftoverTokens.get(request);
  return leftover && leftover.token === request.page ? leftover.startPage : request.page;
}

/** A copy for a pager to write into, so that the caller's request stays as it is. */
export const copyForPaging = (request: PageRequest): PageRequest => ({
  ...request,
  page: startPageOf(request),
});

/**
 * Not an async generator: a generator ends after its first failure, which would silently truncate the list.
 * Here the following `next()` requests the failed page again.
 */
class Pager<ListRequest extends object, Page extends PageResponse, Value>
  implements AsyncIterableIterator<Value>
{
  private readonly queue: Value[] = [];
  private readonly startPage: string | undefined;
  private readonly tokensSeen = new Set<string>();
  private nextPage: string | undefined;
  private isLastPage = false;
  private pending: Promise<unknown> = Promise.resolve();

  constructor(
    private readonly request: ListRequest & PageRequest,
    private readonly list: FetchPage<ListRequest, Page>,
    private readonly valuesOf: (response: Page) => readonly Value[],
  ) {
    this.startPage = startPageOf(request);
  }

  /** Concurrent calls are queued; otherwise two of them would fetch the same page. */
  next(): Promise<IteratorResult<Value, undefined>> {
    const result = this.pending.then(() => this.advance());
    this.pending = result.catch(() => undefined);
    return result;
  }

  [Symbol.asyncIterator](): this {
    return this;
  }

  private async advance(): Promise<IteratorResult<Value, undefined>> {
    while (this.queue.length === 0 && !this.isLastPage) await this.fetchPage();
    return this.queue.length
      ? { done: false, value: this.queue.shift() as Value }
      : { done: true, value: undefined };
  }

  private async fetchPage(): Promise<void> {
    const { request, startPage } = this;
    request.page = this.nextPage ?? startPage;
    if (this.nextPage) leftoverTokens.set(request, { token: this.nextPage, startPage });
    // A copy, because another iteration over the same request may change its page before the callback sends it.
    const response = await this.list({ ...request });
    const values = this.valuesOf(response);
    if (response.hxrNextPage) {
      if (this.tokensSeen.has(response.hxrNextPage)) throw new Error('The service repeated a page token.');
      this.tokensSeen.add(response.hxrNextPage);
    }
    this.queue.push(...values);
    this.nextPage = response.hxrNextPage;
    this.isLastPage = !this.nextPage;
    if (this.isLastPage) request.page = startPage;
  }
}

/** Iterates over the responses of all pages. */
export const paginateResponses = <ListRequest extends object, Page extends PageResponse>(
  request: ListRequest,
  list: FetchPage<ListRequest, Page>,
): AsyncIterableIterator<Page> => new Pager(request, list, (response) => [response]);

/** Iterates over the records of all pages. */
export const paginateRecords = <ListRequest extends object, Item>(
  request: ListRequest,
  list: FetchPage<ListRequest, PageResponse & { items?: readonly Item[] }>,
): AsyncIterableIterator<Item> =>
  new Pager(request, list, ({ items }) => {
    if (!items)
      throw new Error(
        'The response has no `items`. Use paginateResponses and read the records from each page.',
      );
    return items;
  });

/** Collects the records of all pages. A `limit` in the request is the page size. */
export async function paginatedRecordsWithLimit<ListRequest extends object, Item>(
  request: ListRequest,
  list: FetchPage<ListRequest, PageResponse & { items?: readonly Item[] }>,
): Promise<{ value: Item }[]> {
  const records: { value: Item }[] = [];
  const pager = paginateRecords(request, list);
  for (let next = await pager.next(); !next.done; next = await pager.next())
    records.push({ value: next.value });
  return records;
}

/** Like `paginateResponses`, with callbacks that read and write the page token. */
export function genericPaginateResponses<ListRequest extends object, Page>(
  request: ListRequest,
  list: FetchPage<ListRequest, Page>,
  nextPageOf: (response: Page) => string | undefined,
  setPage: (request: ListRequest, token: string) => unknown,
): AsyncIterableIterator<Page> {
  return genericPaginateRecords(request, list, nextPageOf, setPage, (response) => [response]);
}

/** Like `paginateRecords`, with callbacks for the page token and the records. Doesn't change `request`. */
export function genericPaginateRecords<ListRequest extends object, Page, Item>(
  request: ListRequest,
  list: FetchPage<ListRequest, Page>,
  nextPageOf: (response: Page) => string | undefined,
  setPage: (request: ListRequest, token: string) => unknown,
  recordsOf: (response: Page) => readonly Item[],
): AsyncIterableIterator<Item> {
  return paginateRecords<PageRequest, Item>({}, async ({ page }) => {
    const pageRequest = { ...request };
    if (page) setPage(pageRequest, page);
    const response = await list(pageRequest);
    return { items: recordsOf(response), hxrNextPage: nextPageOf(response) };
  });
}
