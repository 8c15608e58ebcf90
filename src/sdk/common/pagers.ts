/** A listing's request record. The pager writes the next page's token into it, and callers send that very record. */
export interface PageRequest {
  page?: string;
}
export interface PageResponse {
  hxrNextPage?: string;
}
export type PageList<Listing, Page> = (request: Listing) => Promise<Page>;

/** A walk that fails or is left early leaves its token in the record; the next one must not take it for the caller's. */
const tokensLeft = new WeakMap<object, { token: string; ownPage: string | undefined }>();

/**
 * An iterator object and not an async generator: a generator is finished after its first failure and would cut the list
 * silently, while here a failed page is asked for again by the next `next()`.
 */
class Pager<Listing extends object, Page extends PageResponse, Value>
  implements AsyncIterableIterator<Value>
{
  private readonly queue: Value[] = [];
  private readonly ownPage: string | undefined;
  private readonly tokensSeen = new Set<string>();
  private nextPage: string | undefined;
  private isLastPage = false;
  private turn: Promise<unknown> = Promise.resolve();

  constructor(
    private readonly request: Listing & PageRequest,
    private readonly list: PageList<Listing, Page>,
    private readonly valuesOf: (response: Page) => readonly Value[],
  ) {
    const left = tokensLeft.get(request);
    this.ownPage = left && left.token === request.page ? left.ownPage : request.page;
  }

  /** Calls that overlap wait for each other, or two would fetch the same page. */
  next(): Promise<IteratorResult<Value, undefined>> {
    const result = this.turn.then(() => this.advance());
    this.turn = result.catch(() => undefined);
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
    const { request, ownPage } = this;
    request.page = this.nextPage ?? ownPage;
    if (this.nextPage) tokensLeft.set(request, { token: this.nextPage, ownPage });
    const response = await this.list(request);
    if (response.hxrNextPage) {
      if (this.tokensSeen.has(response.hxrNextPage)) throw new Error('The service repeated a page token.');
      this.tokensSeen.add(response.hxrNextPage);
    }
    this.queue.push(...this.valuesOf(response));
    this.nextPage = response.hxrNextPage;
    this.isLastPage = !this.nextPage;
    if (this.isLastPage) request.page = ownPage;
  }
}

/** The response of each page in turn. */
export const paginateResponses = <Listing extends object, Page extends PageResponse>(
  request: Listing,
  list: PageList<Listing, Page>,
): AsyncIterableIterator<Page> => new Pager(request, list, (response) => [response]);

/** The records of all pages, one by one. */
export const paginateRecords = <Listing extends object, Item>(
  request: Listing,
  list: PageList<Listing, PageResponse & { items?: readonly Item[] }>,
): AsyncIterableIterator<Item> => new Pager(request, list, (response) => response.items ?? []);

/** The records of all pages at once; a `limit` in the request is the size of a page. */
export async function paginatedRecordsWithLimit<Listing extends object, Item>(
  request: Listing,
  list: PageList<Listing, PageResponse & { items?: readonly Item[] }>,
): Promise<{ value: Item }[]> {
  const records: { value: Item }[] = [];
  const pager = paginateRecords(request, list);
  for (let next = await pager.next(); !next.done; next = await pager.next())
    records.push({ value: next.value });
  return records;
}

/** As `paginateResponses`, for a list that says through callbacks where its page tokens are read and written. */
export function genericPaginateResponses<Listing extends object, Page>(
  request: Listing,
  list: PageList<Listing, Page>,
  nextPageOf: (response: Page) => string | undefined,
  setPage: (request: Listing, token: string) => unknown,
): AsyncIterableIterator<Page> {
  return genericPaginateRecords(request, list, nextPageOf, setPage, (response) => [response]);
}

/** As `paginateRecords`, with a further callback that finds the records in a response. The request stays unchanged. */
export function genericPaginateRecords<Listing extends object, Page, Item>(
  request: Listing,
  list: PageList<Listing, Page>,
  nextPageOf: (response: Page) => string | undefined,
  setPage: (request: Listing, token: string) => unknown,
  recordsOf: (response: Page) => readonly Item[],
): AsyncIterableIterator<Item> {
  return paginateRecords<PageRequest, Item>({}, async ({ page }) => {
    const pageRequest = { ...request };
    if (page) setPage(pageRequest, page);
    const response = await list(pageRequest);
    return { items: recordsOf(response), hxrNextPage: nextPageOf(response) };
  });
}
