/*
 * Drives the web app in a browser through its resource pages: lists with paging and search,
 * details with graphs, and the actions that change a resource. Except for the test that needs a
 * short screen, each starts with `openList`, which prepares a cloud and an inventory before the
 * app opens. The test then works on both sides, pressing buttons in the page while it changes
 * resources or disturbs requests in the cloud. Most steps wait for a row, a text or a state;
 * before a count that expects nothing, something else has to be awaited, or it would pass too
 * early.
 */
import type { Cloud } from 'local-cloud/cloud';
import { people } from 'local-cloud/people';
import { type Kind, resourcesOf } from 'local-cloud/resources';
import { newCloud } from 'local-cloud/services';
import { setFeatureFlags } from 'local-cloud/services/configuration';
import type { Page } from 'playwright-core';
import { openAs } from './openAs';
import { confirmInDialog, pressAndClose, waitUntilConfirmable } from './steps';

/**
 * Without `exact`, "Go Back" would also match the header button "Go Back from …", since Playwright
 * accepts part of a name.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const row = (page: Page, name: string) => button(page, `Resource ${name}`);
const dialog = (page: Page) => page.getByRole('dialog');
const searchField = (page: Page) => page.getByRole('searchbox', { name: 'Filter resources' });
const goBack = (page: Page) => page.getByRole('button', { name: /Go Back from/ }).click();
/**
 * A text can occur several times, also on hidden screens. Hidden copies are dropped and the first
 * visible one is taken, because `waitFor` accepts no more than one match.
 */
const shows = (page: Page, text: string) =>
  page.getByText(text, { exact: true }).filter({ visible: true }).first().waitFor();
const showsState = (page: Page, state: string) => page.getByTestId(state).waitFor();

/**
 * `prepare` gets the cloud and tom's inventory before the app exists, so even the first requests
 * meet what it has set up.
 */
async function openList(
  tile: string,
  prepare?: (cloud: Cloud, inventory: ReturnType<typeof resourcesOf>) => void,
) {
  const cloud = newCloud();
  const inventory = resourcesOf(cloud, 'tom');
  // Short polling keeps the waits brief. It is set before `prepare` runs, so that a test can
  // replace it with its own value.
  setFeatureFlags(cloud, { pollingDuration: 300 });
  prepare?.(cloud, inventory);
  const app = await openAs('tom', { cloud });
  await button(app.page, tile).click();
  return { ...app, inventory };
}

async function confirm(page: Page, action: string, typedName?: string) {
  await button(page, action).click();
  if (typedName) await dialog(page).getByRole('textbox').fill(typedName);
  await confirmInDialog(page, action);
  // Until the dialog has gone, a search for the action's button could find two. Callers can go on
  // with the page right after this.
  await dialog(page).getByRole('button', { name: action }).waitFor({ state: 'detached' });
}

/** Scrolls the visible list, a screen at a time, until `target` is rendered. */
async function scrollTo(page: Page, target: ReturnType<typeof row>, pixels = 1500) {
  // The wheel scrolls what lies under the pointer, so the pointer has to be over the list first.
  await page.mouse.move(195, 600);
  for (let steps = 0; (await target.count()) === 0; steps++) {
    // Turns an endless search into an error that names the missing row.
    if (steps > 500) throw new Error(`Scrolling never reached ${target}.`);
    await page.mouse.wheel(0, pixels);
    // The list renders rows as they come near. Two frames let it do so before the next count;
    // otherwise the loop could scroll past the target.
    await page.evaluate(
      () => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done))),
    );
  }
}

async function pullDown(page: Page) {
  // Waits until the page accepts presses again after a dialog.
  await page.getByRole('button', { name: /Go Back from/ }).hover();
  await page.mouse.move(10, 200);
  await page.mouse.down();
  // The way of 250 pixels is split into eight moves of about 31, so the page sees a drag and not a
  // single jump.
  await page.mouse.move(10, 450, { steps: 8 });
  await page.mouse.up();
}

async function switchRegion(page: Page) {
  await page.getByRole('menu', { name: /Region Picker/ }).click();
  await pressAndClose(page.getByRole('menuitem', { name: 'US (Washington)' }));
}

/**
 * `states` are shown on the details page one after the other once the Delete is confirmed. A
 * `notice` is the dialog that leads back to the list, and `typed` marks kinds whose Delete asks
 * for the name.
 */
const kinds: { kind: Kind; tile: string; graph: RegExp; typed?: true; states: string[]; notice?: string }[] =
  [
    { kind: 'Compute', tile: 'Compute', graph: /^CPU Utilization/, states: ['TERMINATING', 'TERMINATED'] },
    {
      kind: 'BlockVolume',
      tile: 'Block Volumes',
      graph: /^Volume Read Throughput/,
      states: ['TERMINATING', 'TERMINATED'],
    },
    {
      kind: 'VDW',
      tile: 'VDW',
      graph: /^CPU Utilization/,
      typed: true,
      states: ['TERMINATING', 'TERMINATED'],
    },
    {
      kind: 'VTP',
      tile: 'VTP',
      graph: /^CPU Utilization/,
      typed: true,
      states: ['TERMINATING', 'TERMINATED'],
    },
    {
      kind: 'LoadBalancer',
      tile: 'Load Balancer',
      graph: /^Active Connections/,
      states: ['DELETING'],
      notice: 'Load Balancer Deleted',
    },
    {
      kind: 'ObjectStorage',
      tile: 'Object Storage',
      graph: /^Number of Objects/,
      typed: true,
      states: [],
      notice: 'Bucket Deleted',
    },
  ];

test.each(kinds)(
  "$kind: page through 200 rows, open one, delete it, and return to a list that shows it, even if it can't be read",
  async ({ kind, tile, graph, typed, states, notice }) => {
    const { page, shot, cloud, inventory } = await openList(tile, (_, inventory) => {
      // Leaves exactly 200 rows of this kind, which at 50 a page makes four pages.
      inventory.clear(kind);
      inventory.addMany(kind, 200);
      inventory.pageSize = 50;
    });
    await row(page, 'row-001').waitFor();
    await shot(`resources-${kind}-list`);
    await scrollTo(page, row(page, 'row-200'));
    // With row 200 on screen all pages have been loaded, but fewer than 150 rows may be rendered:
    // those far away are taken out again.
    expect(await page.getByTestId('Resource').count()).toBeLessThan(150);
    await scrollTo(page, row(page, 'row-020'), -1500);
    await row(page, 'row-002').click();
    await page.getByRole('img', { name: graph }).waitFor();
    await shot(`resources-${kind}-details`);

    await confirm(page, 'Delete', typed && 'row-002');
    for (const state of states) await showsState(page, state);
    if (notice) await shows(page, notice);
    // From here on nothing can be read. The list has to show the deletion from what the app
    // already knows.
    cloud.disturb('GET *', { cut: true });
    if (notice) {
      await shot(`resources-${kind}-deleted`);
      await pressAndClose(button(page, 'OK'));
      await row(page, 'row-002').waitFor({ state: 'detached' });
      await row(page, 'row-003').waitFor();
      // Checked again after the neighbouring row is there, in case the deleted one came back with
      // the rest of the list.
      expect(await row(page, 'row-002').count()).toBe(0);
      expect(inventory.list(kind)).toHaveLength(199);
    } else {
      // Kinds without a notice stay on the page of the deleted resource, where Delete must not be
      // offered again.
      expect(await button(page, 'Delete').isDisabled()).toBe(true);
      await goBack(page);
      await row(page, 'row-002').getByTestId('status TERMINATED').waitFor();
      // The mark belongs to this one row and to none of the other rendered ones.
      expect(await page.getByTestId('status TERMINATED').count()).toBe(1);
    }
    await goBack(page);
    await shows(page, 'Current billing cycle');
  },
);

test.each([
  ['Compute', 'api-gateway', 'RUNNING', 'STOPPING', 'GET /20160918/instances'],
  ['VTP', 'orders-db', 'AVAILABLE', 'RESTARTING', 'GET /20160918/vantorDatabases'],
])(
  '%s: stop, start and restart, each polled until it finishes',
  async (tile, name, running, restarting, listing) => {
    const { page, shot, cloud, inventory } = await openList(tile);
    // Copied before the first action, so it stays at the running state while the inventory's
    // record moves on.
    const old = structuredClone(inventory.get(tile as Kind, name).record);
    await row(page, name).click();
    await button(page, 'Stop').click();
    await shot(`resources-${tile}-stop`);
    // The cancelled Stop is part of the check below: if it sent anything, there would be a fourth
    // POST.
    await pressAndClose(button(page, 'Cancel'));
    for (const [action, through, to] of [
      ['Stop', 'STOPPING', 'STOPPED'],
      ['Start', 'STARTING', running],
      ['Restart', restarting, running],
    ] as const) {
      // The answer to the read before an action may be older than the last action.
      cloud.disturb(`${listing}/{id}`, { body: old, times: 1 });
      // The read before the action gets the old record, which says running even when the instance
      // has just been stopped. Start still has to go through.
      await confirm(page, action);
      await showsState(page, through);
      await showsState(page, to);
    }
    const actions = cloud.requests.filter(
      ({ method, path }) => method === 'POST' && path.startsWith('/20160918'),
    );
    // One request for each of the three actions, none repeated.
    expect(actions).toHaveLength(3);
    // Requests for further pages carry a `page` parameter. Without those there is one listing, so
    // polling the details didn't reload the list behind them.
    expect(cloud.seen(listing).filter(({ url }) => !url.searchParams.has('page'))).toHaveLength(1);
    // Graphs load once per screen.
    expect(cloud.requests.filter(({ text }) => /cpuUtilization\[/i.test(text))).toHaveLength(1);
  },
);

test('on a short screen, where the red button opens under the finger, a double tap deletes nothing', async () => {
  const { page, cloud } = await openAs('tom', { width: 320, height: 568 });
  await button(page, 'Compute').click();
  await row(page, 'bastion').click();
  // Every press below is at this one spot.
  await button(page, 'Delete').hover({ position: { x: 15, y: 36 } });
  // Presses the mouse where it is, without naming an element. Whatever has opened under the
  // pointer gets the press, as with a real finger.
  const tap = () => page.mouse.down().then(() => page.mouse.up());
  // The test sets the app's clock, so that it doesn't depend on the machine's speed.
  const start = await page.evaluate(() => Math.ceil(performance.now()));
  // Replaces the clock with a fixed value, so time stands still between two calls. With `start` at
  // 2000, `setTime(499)` makes it 2499.
  const setTime = (elapsed: number) => page.evaluate(`performance.now = () => ${start + elapsed}`);
  // Matches the button only while it is enabled. It looks ready as soon as the dialog opens,
  // although it ignores early presses.
  const red = dialog(page).getByRole('button', { name: 'Delete', disabled: false });

  await setTime(0);
  await tap();
  await red.waitFor();
  await tap();
  // A press that begins too early doesn't count, however late it ends.
  await setTime(499);
  // The press begins at 499 and ends at 500. The button stays and nothing is sent, so the
  // beginning is what counts.
  await page.mouse.down();
  await setTime(500);
  await page.mouse.up();
  expect(await red.count()).toBe(1);
  expect(cloud.seen('DELETE /20160918/instances/{id}')).toEqual([]);

  // The events' own timestamps don't follow that clock.
  await waitUntilConfirmable(page, 'Delete');
  await tap();
  await showsState(page, 'TERMINATING');
});

test('a question opens with the focus on its text field or on "Cancel", so Enter twice deletes nothing', async () => {
  const { page, cloud } = await openList('Compute');
  await row(page, 'bastion').click();
  await button(page, 'Delete').press('Enter');
  // Without this wait, the second Enter could be harmless just because it came too early. The
  // focus on "Cancel" has to be what protects the instance.
  await waitUntilConfirmable(page, 'Delete');
  await dialog(page).locator(':focus').waitFor();
  await page.keyboard.press('Enter');
  await dialog(page).waitFor({ state: 'detached' });
  await showsState(page, 'RUNNING');
  // After the dialog closes, the focus is back on the button that opened it, so keyboard users
  // keep their place.
  await button(page, 'Delete').and(page.locator(':focus')).waitFor();
  await goBack(page);
  await goBack(page);

  await button(page, 'VTP').click();
  await row(page, 'orders-db').click();
  await button(page, 'Delete').press('Enter');
  // This kind asks for the name, so the focus goes to the text field instead of "Cancel".
  await dialog(page).locator('input:focus').waitFor();
  expect(cloud.requests.filter(({ method }) => method === 'DELETE')).toEqual([]);
});

test('search: a hit opens and leads back to the search, which follows the region and ends with an action', async () => {
  const { page, shot, cloud, inventory } = await openList('Compute', (_, inventory) => {
    inventory.pageSize = 3;
  });
  // Pages load by themselves until they fill the screen.
  await row(page, 'web-blue').waitFor();
  await searchField(page).pressSequentially('web');
  // The unfiltered list has "web-blue" too, so the test waits until a row that doesn't match has
  // gone.
  await row(page, 'bastion').waitFor({ state: 'detached' });
  // "web-green" is in another compartment, "web-content" is a volume.
  expect(await page.getByTestId('Resource').allInnerTexts()).toEqual(['web-blue']);
  await shot('resources-search');
  await row(page, 'web-blue').click();
  await showsState(page, 'RUNNING');
  await goBack(page);
  // The visit to a hit leaves the query in place, unlike an action, which empties it further down.
  expect(await searchField(page).inputValue()).toBe('web');

  await switchRegion(page);
  // "web-standby" belongs to the other region: the query is kept and run again there.
  await row(page, 'web-standby').waitFor();
  const failure = cloud.disturb('POST /20180409/resources', { status: 500 });
  await searchField(page).fill('web-');
  await button(page, 'Error loading resource list.').waitFor();
  // The rows of the earlier result must not stay beneath the failure of a different query.
  expect(await page.getByTestId('Resource').count()).toBe(0);
  await shot('resources-search-failed');
  failure.lift();
  // Two letters are too few for a search and bring up a hint; the third one below sends the
  // request.
  await searchField(page).fill('qq');
  await shows(page, 'Enter more characters to find results for resources.');
  // The answer carries null instead of an empty list of items, and the app has to treat it as no
  // result. Holding it makes the loading text visible first.
  const slow = cloud.disturb('POST /20180409/resources', { hold: true, times: 1, body: { items: null } });
  await searchField(page).fill('qqq');
  await shows(page, 'Loading Resources...');
  slow.lift();
  await shows(page, 'No Resources are available');

  await searchField(page).fill('stand');
  await row(page, 'web-standby').click();
  await shows(page, 'US (Washington)');
  await confirm(page, 'Stop');
  await showsState(page, 'STOPPED');
  await goBack(page);
  await row(page, 'web-standby').getByTestId('status STOPPED').waitFor();
  // The Stop has ended the search, so the row above comes from the region's list.
  expect(await searchField(page).inputValue()).toBe('');

  // The index follows the services with a delay.
  const { id, ...record } = inventory.get('Compute', 'web-standby', 'us-iad-1').record;
  // Builds the hit as the search service writes it, with `identifier` for the id and the state in
  // mixed case, from before the Stop.
  const hit = { ...record, identifier: id, resourceType: 'Instance', lifecycleState: 'Running' };
  const oldIndex = cloud.disturb('POST /20180409/resources', { body: { items: [hit] } });
  await searchField(page).fill('stand');
  // The index still says Running, but the app knows of the Stop and shows STOPPING. It isn't taken
  // back to the state before its own action.
  await row(page, 'web-standby').getByTestId('status STOPPING').waitFor();
  oldIndex.lift();
  // Nothing is typed after the lift, so the search has to ask again by itself until the index has
  // caught up.
  await row(page, 'web-standby').getByTestId('status STOPPED').waitFor();
});

test('a search reads on past pages without a row and failures, keeps its result while it runs again, and stops when it is replaced', async () => {
  const { page, shot, cloud, inventory } = await openList('Object Storage', (_, inventory) => {
    // The volumes match the query too, but this list can't show them. With ten hits a page, the 60
    // hits fill the search pages 0 to 50, and just 40 of them are rows.
    inventory.addMany('BlockVolume', 20, 'bulk');
    inventory.addMany('ObjectStorage', 40, 'bulk');
    inventory.searchPageSize = 10;
  });
  const searching = 'POST /20180409/resources';
  const namespaceRequests = () => cloud.seen('GET /n').length;
  // A request without a page token counts as 0, because `Number(null)` is 0.
  const pagesSeen = () => cloud.seen(searching).map(({ url }) => Number(url.searchParams.get('page')));
  const failure = button(page, 'Error loading resource list.');
  await row(page, 'backups').waitFor();
  const before = namespaceRequests();
  // The first request is answered, the second is throttled, and the third finds its page token expired.
  cloud.disturb(searching, { status: 400, times: 1 });
  cloud.disturb(searching, { status: 429, times: 1 });
  // Changes nothing but takes up the first request, since the disturbance added last is used
  // first.
  cloud.disturb(searching, { times: 1 });
  await searchField(page).fill('bulk-');
  await failure.waitFor();
  expect(await page.getByTestId('Resource').count()).toBe(0);
  await failure.click();
  await failure.click();
  await scrollTo(page, row(page, 'bulk-40'));
  // Page 0 is answered and 10 is throttled. The first tap asks for 10 again and finds the token
  // expired, so the second tap starts over at 0 and reads on to 50.
  expect(pagesSeen()).toEqual([0, 10, 10, 0, 10, 20, 30, 40, 50]);
  // The namespace is asked for once, although the search was tried again twice.
  expect(namespaceRequests() - before).toBe(1);

  inventory.remove(inventory.get('ObjectStorage', 'bulk-01'));
  const nextAttempt = cloud.disturb(searching, { hold: true, times: 1 });
  // Added last, so it meets the first request of the repeated search. The held one above then
  // catches the next attempt, which leaves time to look at the page in between.
  cloud.disturb(searching, { status: 429, times: 1 });
  await searchField(page).press('Enter');
  await page.getByRole('alert').getByText('Error loading resource list.').waitFor();
  await shot('resources-search-refresh-failed');
  // The removed bucket is still shown: a result stays whole until a new one can replace it.
  expect(await row(page, 'bulk-01').isVisible()).toBe(true);
  nextAttempt.lift();
  await row(page, 'bulk-01').waitFor({ state: 'detached' });
  await scrollTo(page, row(page, 'bulk-40'));

  const searches = cloud.seen(searching).length;
  const slow = cloud.disturb(searching, { hold: true, times: 1 });
  await searchField(page).fill('bulk');
  // The first query must be on its way before it is replaced, or there would be no late answer to
  // ignore.
  await page.waitForRequest(/20180409.resources/);
  await searchField(page).fill('back');
  await row(page, 'backups').waitFor();
  const answered = page.waitForResponse(/20180409.resources/);
  slow.lift();
  // Waits until the late answer has arrived in full; before that, its effects couldn't show.
  await (await answered).finished();
  await button(page, 'Clear the Search Query').click();
  // The list beneath the search was loaded before this bucket was removed, so clearing the query
  // brings the row back.
  await row(page, 'bulk-01').waitFor();
  // One request for "bulk" and one for "back". A replaced search that read on would have added its
  // further pages.
  expect(cloud.seen(searching)).toHaveLength(searches + 2);
});

test('a search keeps its list from paging, and follows the compartment', async () => {
  const { page, cloud } = await openList('Compute', (_, inventory) => {
    // With 60 more rows at 50 a page, the list has a second page that it could ask for.
    inventory.addMany('Compute', 60);
    const { compartmentId } = inventory.get('Compute', 'web-green').record;
    // Marks the compartment's own list: this row is in the same compartment as "web-green" but
    // doesn't match the query.
    inventory.add('Compute', 'queue', { compartmentId });
    inventory.pageSize = 50;
  });
  await row(page, 'bastion').waitFor();
  await searchField(page).fill('web');
  await row(page, 'web-blue').waitFor();
  expect(await page.getByText('Loading Resources...').count()).toBe(0);
  await page.getByTestId('activeCompartment').filter({ visible: true }).last().click();
  await button(page, 'harbour').click();
  await button(page, 'production').click();
  await pressAndClose(button(page, 'Done'));
  // The compartment's own list has "web-green" too: only the search's answer has it without "queue".
  await row(page, 'web-green').waitFor();
  await row(page, 'queue').waitFor({ state: 'detached' });
  expect(await page.getByTestId('Resource').allInnerTexts()).toEqual(['web-green']);
  // The short result leaves the screen nearly empty, which would make a plain list load more. No
  // request for a second page may come while a search covers it.
  expect(cloud.seen('GET /20160918/instances').filter(({ url }) => url.searchParams.has('page'))).toEqual([]);
});

test('a page closes to its list when another region becomes active, and its action goes on in the region of its row', async () => {
  const { page, shot, cloud, inventory } = await openList('Object Storage', (_, inventory) => {
    // The same name in two regions shows at the end which of the two buckets the deletion has hit.
    inventory.add('ObjectStorage', 'uploads', { region: 'us-iad-1' });
  });
  await searchField(page).fill('uploads');
  // First the whole list, then the result without this row. The "uploads" row is in both and tells
  // nothing.
  await row(page, 'backups').waitFor();
  await row(page, 'backups').waitFor({ state: 'detached' });
  await row(page, 'uploads').click();

  cloud.disturb('GET /n/{namespace}/b/{bucket}/replicationPolicies', { status: 500 });
  await button(page, 'Delete').click();
  // The question counts what would be lost. The number that couldn't be read appears as "-" and
  // doesn't keep the dialog from opening.
  await page.getByText(/Objects\(12\).*request\(2\).*policy\(-\).*uploads\(1\)/s).waitFor();
  const deleteButton = dialog(page).getByRole('button', { name: 'Delete' });
  // One trailing space is enough to keep the button disabled, as the name has to match exactly.
  await dialog(page).getByRole('textbox').fill('uploads ');
  expect(await deleteButton.isDisabled()).toBe(true);
  await shot('resources-bucket-delete');

  // The first failure ends the deletion, and the next attempt needs the name again.
  cloud.disturb('DELETE /n/{namespace}/b/{bucket}/o/{object}', { status: 404, times: 1 });
  await dialog(page).getByRole('textbox').fill('uploads');
  await waitUntilConfirmable(page, 'Delete');
  // The second click of the pair must not start a second deletion.
  await deleteButton.dblclick();
  await page.getByText('You might not have permission to delete the bucket.').waitFor();
  await shot('resources-action-failed');
  // Of twelve objects, one request was made: the first failure stops the rest.
  expect(cloud.seen('DELETE /n/{namespace}/b/{bucket}/o/*')).toHaveLength(1);
  await button(page, 'Delete').click();
  expect(await deleteButton.isDisabled()).toBe(true);
  await dialog(page).getByRole('textbox').fill('uploads');
  // Holds the request for the bucket itself, so that the region can be switched in the middle of
  // the deletion.
  const deletion = cloud.disturb('DELETE /n/{namespace}/b/{bucket}', { hold: true });
  await confirmInDialog(page, 'Delete');
  await showsState(page, 'PROCESSING...');
  await page.getByRole('tab', { name: 'Home' }).click();
  await switchRegion(page);
  await page.getByRole('tab', { name: 'Resources' }).click();
  await row(page, 'backups').waitFor();
  // The details page of the Frankfurt bucket has closed, and the tab shows the list of the new
  // region.
  expect(await button(page, 'Delete').count()).toBe(0);
  // Its first answer is that the bucket isn't empty.
  const deleted = page.waitForResponse(
    (response) =>
      response.ok() && response.request().method() === 'DELETE' && /\/b\/uploads\/?$/.test(response.url()),
  );
  deletion.lift();
  // Waits for the successful answer, since an earlier refusal for a bucket that isn't empty is
  // part of the normal course.
  await deleted;
  // `get` throws for a resource that doesn't exist, which here means that the Frankfurt bucket is
  // gone.
  expect(() => inventory.get('ObjectStorage', 'uploads', 'de-fra-1')).toThrow();
  expect(inventory.get('ObjectStorage', 'uploads', 'us-iad-1')).toBeDefined();

  // A later search survives a visit to one of its hits.
  await searchField(page).fill('back');
  await row(page, 'uploads').waitFor({ state: 'detached' });
  await row(page, 'backups').click();
  await shows(page, 'Archive');
  // Created behind the app's back. Its row can appear at the end only if the list is read again,
  // while the query has to survive the way back.
  inventory.add('ObjectStorage', 'added', { region: 'us-iad-1' });
  await goBack(page);
  expect(await searchField(page).inputValue()).toBe('back');
  await button(page, 'Clear the Search Query').click();
  await row(page, 'added').waitFor();
});

test("one region's late rows never show under another region", async () => {
  // Filled in during the preparation, because the hold has to be in place before the app asks for
  // its first list.
  let slow = { lift() {} };
  const { page, cloud, shot } = await openList('Object Storage', (cloud) => {
    slow = cloud.disturb('GET /n/{namespace}/b', { hold: true, times: 1 });
  });
  await shows(page, 'Loading Resources...');
  await shot('resources-loading');
  // Keeps the held Frankfurt request, so that its answer can be told apart from those of the other
  // region.
  const [late] = cloud.seen('GET /n/{namespace}/b');
  await switchRegion(page);
  await row(page, 'backups').waitFor();
  const answered = page.waitForResponse((response) =>
    response.url().endsWith(`${late?.url.host}${late?.path}${late?.url.search}`),
  );
  slow.lift();
  await (await answered).finished();
  // Both regions have a bucket of this name, so the row alone proves nothing. The page it opens
  // has to belong to the active region.
  await row(page, 'backups').click();
  await shows(page, 'Archive');
  await page.getByRole('img', { name: /^Number of Objects/ }).scrollIntoViewIfNeeded();
  await shot('resources-graph-one-point');
});

test('a tile opens a fresh list with only the menu beneath it, whatever the tab showed before', async () => {
  const { page, cloud } = await openList('Compute');
  const openTile = async (tile: string) => {
    await page.getByRole('tab', { name: 'Home' }).click();
    await button(page, tile).click();
  };
  await row(page, 'bastion').waitFor();
  const listing = cloud.disturb('GET /20160918/instances', { hold: true });
  await openTile('Compute');
  // The rows loaded a moment ago are not shown again: the tile starts a new list, which is still
  // waiting for its answer.
  await shows(page, 'Loading Resources...');
  listing.lift();
  await row(page, 'bastion').waitFor();

  cloud.disturb('GET /20160918/volumes', { status: 500 });
  await openTile('Block Volumes');
  await button(page, 'Go Back').click();
  // One step back leads to the menu, not to the Compute list that was open in this tab before.
  await button(page, 'Block Volumes').waitFor();
  await page.getByRole('tab', { name: 'Resources' }).click();
  await shows(page, 'Networking');
});

test('an action outlives its screen: the list reloads when it ends, and a reopened screen shows it as pending', async () => {
  const { page, shot, cloud } = await openList('Compute');
  await row(page, 'bastion').click();
  const slow = cloud.disturb('DELETE /20160918/instances/{id}', { hold: true });
  await confirm(page, 'Delete');
  await showsState(page, 'PROCESSING...');
  await shot('resources-processing');
  // While the Delete is pending, a press on Stop opens no question, so two actions can't overlap.
  await button(page, 'Stop').click();
  expect(await button(page, 'Cancel').count()).toBe(0);
  await goBack(page);
  await row(page, 'bastion').click();
  await showsState(page, 'PROCESSING...');
  await goBack(page);
  // The list is back with the old state. No page of this instance is open when the Delete is
  // answered, so the list has to learn of the end by itself.
  await row(page, 'bastion').getByTestId('status RUNNING').waitFor();
  slow.lift();
  await row(page, 'bastion').getByTestId('status TERMINATING').waitFor();
});

test('a reopened screen shows the failure of the action that was started before, another bucket does not', async () => {
  const { page, cloud } = await openList('Object Storage');
  await row(page, 'uploads').click();
  const refusal = cloud.disturb('DELETE /n/{namespace}/b/{bucket}', { hold: true, status: 404 });
  await confirm(page, 'Delete', 'uploads');
  await goBack(page);
  await row(page, 'backups').click();
  // Text of the loaded page: without this wait, the count below could be zero just because nothing
  // had been rendered.
  await shows(page, 'Enabled');
  expect(await page.getByTestId('PROCESSING...').count()).toBe(0);
  await goBack(page);
  await row(page, 'uploads').click();
  await showsState(page, 'PROCESSING...');
  // The refusal arrives on a page that was opened after the action began, so the pending action
  // has to belong to the bucket and not to the screen that started it.
  refusal.lift();
  await page.getByText('You might not have permission to delete the bucket.').waitFor();
});

test('an action that is refused because the key was deleted elsewhere ends the session', async () => {
  const { page, cloud } = await openList('Block Volumes');
  await row(page, 'scratch').click();
  await showsState(page, 'AVAILABLE');
  // Empties the key lists in place for all people of the cloud, so the Delete is the request that
  // finds out.
  for (const { keys } of people(cloud)) keys.length = 0;
  await confirm(page, 'Delete');
  await shows(page, 'Unable to authenticate.');
});

test('a list and its search reload when a details screen finds a newer state', async () => {
  const { page, inventory } = await openList('Load Balancer');
  const preview = inventory.get('LoadBalancer', 'preview');
  await searchField(page).fill('pre');
  await row(page, 'preview').waitFor();
  await row(page, 'storefront').waitFor({ state: 'detached' });
  // Changed after the search was answered, so the details page is the first to see DELETING.
  inventory.setState(preview, 'DELETING');
  await row(page, 'preview').click();
  await showsState(page, 'DELETING');
  await goBack(page);
  await row(page, 'preview').getByTestId('status DELETING').waitFor();

  await button(page, 'Clear the Search Query').click();
  await row(page, 'preview').click();
  await showsState(page, 'DELETING');
  // Removed while its page is open. The notice comes from there, and the list has to drop the row
  // afterwards.
  inventory.remove(preview);
  await pressAndClose(button(page, 'OK'));
  await row(page, 'storefront').waitFor();
  await row(page, 'preview').waitFor({ state: 'detached' });
});

test('a load balancer offers no Delete while its feature flag is off', async () => {
  const { page } = await openList('Load Balancer', (cloud) =>
    setFeatureFlags(cloud, { handleDeletionWithHeaders: 'false' }),
  );
  await row(page, 'storefront').click();
  // The page has to be loaded first, or the missing button would prove nothing.
  await showsState(page, 'ACTIVE');
  expect(await button(page, 'Delete').count()).toBe(0);
});

test("a read that started before an action's response doesn't replace it", async () => {
  // With such long polling, no regular read can repair the page during the test and hide that the
  // old answer had replaced the new state.
  const { page, shot, cloud, inventory } = await openList('Compute', (cloud) =>
    setFeatureFlags(cloud, { pollingDuration: 60_000 }),
  );
  await row(page, 'bastion').click();
  await showsState(page, 'RUNNING');
  const body = structuredClone(inventory.get('Compute', 'bastion').record);
  const oldRead = cloud.disturb('GET /20160918/instances/{id}', { hold: true, body });
  // Starts listening before the way through the settings, which sets off the read that is held.
  // The wait would miss a request that was sent earlier.
  const read = page.waitForRequest(/\/instances\/kyrid/);
  await button(page, 'Profile Icon').click();
  await button(page, 'Settings').click();
  await page.getByRole('button', { name: /Set time zone/ }).click();
  await pressAndClose(page.getByRole('menuitem', { name: 'UTC' }));
  const request = await read;
  await goBack(page);
  expect(
    await page
      .getByText(/^\w+, .* GMT$/)
      .filter({ visible: true })
      .count(),
  ).toBe(2);
  await confirm(page, 'Stop');
  await showsState(page, 'STOPPING');
  oldRead.lift();
  // The old answer says RUNNING and has now arrived after the Stop's own answer.
  await (await request.response())?.finished();
  // Opening and closing the info gives the page time to work through the late answer before the
  // state is checked.
  await button(page, 'Graph Info').click();
  await button(page, 'Close').waitFor();
  await shot('resources-graph-info');
  await button(page, 'Close').click();
  expect(await page.getByTestId('STOPPING').count()).toBe(1);
});

test('polling goes on after a failure, with the graphs as they were, and a resource that is gone meanwhile shows as a failure', async () => {
  const { page, shot, cloud, inventory } = await openList('Block Volumes', (_, inventory) => {
    // A state that is still changing keeps the page polling, so the outage below meets a poll.
    inventory.setState(inventory.get('BlockVolume', 'scratch'), 'PROVISIONING');
  });
  await row(page, 'scratch').click();
  await showsState(page, 'PROVISIONING');
  const graph = page.getByRole('img', { name: /^Volume Read Throughput/ });
  await graph.waitFor();
  const graphRequests = () => cloud.seen('POST /20180401/metrics/actions/summarizeMetricsData').length;
  const loaded = graphRequests();
  const outage = cloud.disturb('GET /20160918/volumes/{id}', { status: 503 });
  await shows(page, 'Error loading block storage resource.');
  await shot('resources-poll-failed');
  // The failure takes the place of the page's content, but the graphs behind it are kept, as the
  // unchanged number of requests shows afterwards.
  expect(await graph.isVisible()).toBe(false);
  outage.lift();
  await showsState(page, 'PROVISIONING');
  await graph.waitFor();
  expect(graphRequests()).toBe(loaded);
  inventory.remove(inventory.get('BlockVolume', 'scratch'));
  // The volume was never being deleted as far as the page knows, so its absence is shown as a
  // failure to load and not as a deletion.
  await shows(page, 'Error loading block storage resource.');
  await shot('resources-gone');
  await button(page, 'Go Back').click();
  await row(page, 'build-cache').waitFor();
});

test('a tap retries a failed page, a refresh restarts paging, and a failed list shows the reason', async () => {
  const listing = 'GET /20160918/volumes';
  const { page, shot, cloud, inventory } = await openList('Block Volumes', (_, inventory) => {
    // The added volumes and the existing ones don't fit on one page of 40, so there is a second
    // page that can fail.
    inventory.addMany('BlockVolume', 40);
    inventory.pageSize = 40;
  });
  await row(page, 'build-cache').waitFor();
  // A page is tried three times.
  cloud.disturb(listing, { status: 500, times: 3 });
  await scrollTo(page, button(page, 'Error loading resource list.'));
  await button(page, 'Error loading resource list.').scrollIntoViewIfNeeded();
  await shot('resources-page-failed');
  await button(page, 'Error loading resource list.').click();
  // This row is on the page that failed, so the tap has loaded it.
  await row(page, 'scratch').waitFor();

  // One new name sorts to the top and one to the end. Both appear only if the refresh starts at
  // the first page and then pages again up to the last.
  inventory.add('BlockVolume', 'Added');
  inventory.add('BlockVolume', 'zebra');
  await searchField(page).scrollIntoViewIfNeeded();
  await page.getByText(/^Block volumes provide/).scrollIntoViewIfNeeded();
  await pullDown(page);
  await row(page, 'Added').waitFor();
  await scrollTo(page, row(page, 'zebra'));
  await goBack(page);

  // Refusals are shown as denied access. A lost connection and answers of the wrong shape, such as
  // null, a row without an id or a name that is an object, all end in the general message.
  for (const [fault, message] of [
    [{ status: 404 }, 'Access Denied'],
    [{ status: 401 }, 'Access Denied'],
    [{ cut: true }, 'Error loading resource list.'],
    [{ body: 'null' }, 'Error loading resource list.'],
    [{ body: [{ displayName: 'no id' }] }, 'Error loading resource list.'],
    [{ body: [{ id: 'a', displayName: {} }] }, 'Error loading resource list.'],
  ] as const) {
    const disturbance = cloud.disturb(listing, fault);
    await page.getByRole('tab', { name: 'Resources' }).click();
    await button(page, 'Block Volumes').click();
    await shows(page, message);
    // Lifted before going back, so that the next round meets its own fault alone.
    disturbance.lift();
    await button(page, 'Go Back').click();
  }
  await shot('resources-menu');
});

test('long and missing names, addresses, and graphs with many, no and failed points', async () => {
  // The part has 38 characters; seven times that is 266, cut to 255.
  const longName = 'archive_import_of_the_northern_region_'.repeat(7).slice(0, 255);
  const { page, shot, cloud, inventory } = await openList('Compute', (_, inventory) => {
    inventory.add('Compute', longName, { systemTags: inventory.get('Compute', 'bastion').record.systemTags });
    // An empty series is a valid answer: the graph has to be drawn without points instead of
    // failing.
    inventory.setMetric(inventory.get('Compute', 'api-gateway'), 'MemoryUtilization', []);
  });
  await row(page, 'api-gateway').waitFor();
  await shot('resources-names');
  await page.getByRole('button', { name: /^Resource archive/ }).click();
  await showsState(page, 'RUNNING');
  await shot('resources-long-name');
  const title = await page
    .getByRole('button', { name: /^Go Back from archive/ })
    .getByText(longName)
    .boundingBox();
  // The right edge of the title stays within 390 pixels. If the title has no box, the value is
  // null and the expectation fails as well.
  expect(title && title.x + title.width).toBeLessThan(390);
  await button(page, 'Delete').click();
  await shot('resources-long-name-delete');
  await pressAndClose(button(page, 'Cancel'));
  await goBack(page);

  // Picks the instance without a display name. Its id serves as the name in the row, the title and
  // the question.
  const { id } = inventory.list('Compute').find(({ record }) => !record.displayName)?.record ?? {};
  // Addresses are tried three times.
  cloud.disturb('GET /20160918/vnicAttachments', { status: 500, times: 3 });
  const noMetrics = cloud.disturb('POST /20180401/metrics/actions/summarizeMetricsData', { status: 500 });
  await row(page, `${id}`).click();
  await button(page, 'Delete').click();
  await shows(page, `${id}`);
  await dialog(page).getByText(`Are you sure you want to delete the instance ${id}?`).waitFor();
  await pressAndClose(button(page, 'Cancel'));
  // All three attempts at the addresses have failed, so a dash stands in for the address and the
  // rest of the page stays usable.
  await page.getByText('Private IP Address:-').waitFor();
  await dialog(page).waitFor({ state: 'detached' });
  await pullDown(page);
  // The three failures are used up, so the pull brings the address, while the graphs still fail
  // beneath it.
  await page.getByText(/^10\.0\./).waitFor();
  await page.getByText('Unable to load graph').first().scrollIntoViewIfNeeded();
  await shot('resources-graph-failed');
  noMetrics.lift();
  await goBack(page);

  // A single failure is made good by a repeated request, and the address appears without a pull.
  cloud.disturb('GET /20160918/vnics/{id}', { status: 503, times: 1 });
  await row(page, 'api-gateway').click();
  await shows(page, '203.0.113.210');
  const chart = page.getByRole('img', { name: /^CPU Utilization/ });
  await chart.waitFor();
  await page.getByText('Time', { exact: true }).first().scrollIntoViewIfNeeded();
  await chart.hover();
  await page.mouse.down();
  // The marker is there while the mouse is held down, so the picture has to be taken before the
  // release.
  await chart.locator('rect').waitFor();
  await shot('resources-graph');
  await page.mouse.up();
  await page.getByRole('img', { name: /^Memory Utilization/ }).scrollIntoViewIfNeeded();
  await shot('resources-graph-empty');
});
