import { type Cloud, ConnectionCutError } from './cloud';
import { match } from './pattern';
import { newCloud } from './services';

const address = { method: 'GET', host: 'core.eu-1.kyr.example', path: '/v1/volumes/a%20b/' };

test.each([
  ['GET /v1/volumes/{id}', { id: 'a b' }],
  ['core.{region}.kyr.example/*', { region: 'eu-1' }],
  ['/v1/*', {}],
  ['POST /v1/volumes/{id}', undefined],
  ['GET /v1/volumes', undefined],
  ['core.eu-1.kyr.example/v1', undefined],
])('%s', (pattern, names) => {
  expect(match(pattern, address)).toEqual(names);
});

const flags = 'mobile-config.kyr.example/prod/featureflags.json';
const fetchFlags = async (cloud: Cloud) => {
  const url = new URL(`https://${flags}`);
  const { status, bytes } = await cloud.handle({ method: 'GET', url, headers: {}, body: Buffer.alloc(0) });
  return `${status} ${bytes.toString().slice(0, 2)}`;
};

test('a fault affects the given number of requests, or all until it is lifted', async () => {
  const cloud = newCloud();
  const broken = cloud.disturb(flags, { body: '{[' });
  cloud.disturb('/prod/*', { status: 503, times: 1 });
  const answers = [await fetchFlags(cloud), await fetchFlags(cloud)];
  broken.lift();
  expect([...answers, await fetchFlags(cloud)]).toEqual(['503 {}', '200 {[', '200 {"']);

  cloud.disturb(flags, { cut: true, times: 1 });
  await expect(fetchFlags(cloud)).rejects.toThrow(ConnectionCutError);
  const held = cloud.disturb(flags, { hold: true });
  const late = fetchFlags(cloud);
  held.lift();
  expect(await late).toBe('200 {"');
  expect(cloud.seen('GET /prod/*')).toHaveLength(5);
});
