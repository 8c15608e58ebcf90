import { clientFactory } from 'src/data';
import { formatMonitorData, getMetrics, graphNumberFormatter } from './getMetrics';

const mockSend = jest.fn();
jest.mock('src/auth', () => ({
  SDKHttpClient: { getInstance: () => ({ send: mockSend }) },
}));

const minutesAgo = (minutes: number) => new Date(Date.now() - minutes * 60_000).toISOString();

/** Answers with one stream for each list of values, the newest value first. */
const answer = (...streams: number[][]) =>
  mockSend.mockResolvedValueOnce(
    Response.json(
      streams.map((values) => ({
        aggregatedDatapoints: values.map((value, index) => ({ timestamp: minutesAgo(index + 1), value })),
      })),
    ),
  );

const graph = async (bytes = false) => {
  const [series, label] = await getMetrics(
    clientFactory(),
    'kyr_computeagent',
    'CpuUtilization[1m].mean()',
    'c-1',
    'de-fra-1',
    bytes,
  );
  return [series.map(({ y }) => y), label];
};

it.each([
  ['in one scale as they are', false, [99.4, 12], [12, 99], ''],
  ['in one scale, rounded', false, [1500, 2499], [2, 2], ' (Thousands)'],
  ['around a limit in the scale that tells them apart', false, [98, 100, 99], [99, 100, 98], ''],
  ['far apart in the scale of the largest', false, [5, 45_000], [45, 0], ' (Thousands)'],
  ['in bytes', true, [512, 0], [0, 512], ''],
  ['in one unit', true, [1536, 4096], [4, 2], ' (KB)'],
  ['in several units', true, [900 * 1024, 20 * 1024 ** 2], [20, 1], ' (MB)'],
  ['in several units, the largest just reached', true, [900 * 1024, 1024 ** 2], [1024, 900], ' (KB)'],
])('draws values %s', async (_, bytes, values, drawn, label) => {
  answer(values);
  expect(await graph(bytes)).toEqual([drawn, label]);
});

it('adds up what several streams say of the same moment', async () => {
  jest.useFakeTimers();
  answer([10, 20, 30], [1, 2, 3]);
  expect(await graph()).toEqual([[33, 22, 11], '']);
  jest.useRealTimers();
});

it('asks once for the last hour, and fails with the service’s error', async () => {
  answer();
  expect(await graph()).toEqual([[], '']);
  const { uri, body } = mockSend.mock.lastCall[0];
  expect(uri).toContain('monitoring.de-fra-1.');
  const { namespace, startTime, endTime } = JSON.parse(body);
  expect(namespace).toBe('kyr_computeagent');
  expect(Date.parse(endTime) - Date.parse(startTime)).toBe(3_600_000);

  mockSend.mockClear();
  mockSend.mockResolvedValueOnce(Response.json({ code: 'Busy' }, { status: 503 }));
  await expect(graph()).rejects.toMatchObject({ statusCode: 503 });
  expect(mockSend).toHaveBeenCalledTimes(1);
});

it('fails, instead of showing no data, when the datapoints are no list', async () => {
  mockSend.mockResolvedValueOnce(Response.json([{ aggregatedDatapoints: 'none' }]));
  await expect(graph()).rejects.toThrow('not a list');
});

it.each([
  [1499, 1, ' (Thousands)'],
  [150, 2, ' (Hundreds)'],
  [99.4, 99.4, ''],
  [250_000, 3, ' (100K)'],
  [1_000_000, 1, ' (Millions)'],
  [-2500, -3, ' (Thousands)'],
])('says %d as %d%s', (value, scaled, label) => {
  expect(graphNumberFormatter(value)).toEqual([scaled, label]);
});

it('drops a point as soon as it is an hour old', () => {
  jest.useFakeTimers({ now: 1_800_000_000_000 });
  const points = [3600, 3599].map((seconds) => ({
    timestamp: new Date(Date.now() - seconds * 1000),
    value: Number.NaN,
  }));
  expect(formatMonitorData(points)).toEqual([{ x: points[1]?.timestamp, y: 0 }]);
  jest.useRealTimers();
});
