import { formatAlarmSummary, parseAlarmHistory } from './alarmHistory';

const entry = (summary: string | null, timestampTriggered?: string, timestamp = '2026-07-15T12:00:00Z') => ({
  summary,
  timestamp,
  timestampTriggered,
});

test.each([
  ['from OK to FIRING', 'Firing'],
  ['from FIRING to OK', 'Ok'],
  ['RESET to FIRING by OK', 'Firing'],
  ['OK', 'Ok'],
  ['several FIRINGs', 'Firing'],
  ['xFIRING and _OK', undefined],
  ['all is well', undefined],
  [null, undefined],
])('history: %s', (summary, state) => {
  expect(parseAlarmHistory([entry(summary, '1')]).rows[0]?.[1]).toBe(state);
  expect(parseAlarmHistory([entry(summary)]).rows).toEqual([]);
});

test('the firing time comes from the newest transition, even if that has no time', () => {
  const { rows, firingTime } = parseAlarmHistory([
    entry('OK', '1'),
    ...Array.from({ length: 6 }, () => entry('from OK to FIRING', '2')),
  ]);
  expect([rows.length, firingTime]).toEqual([5, '2']);
  const oldestFirst = ['01', '02', '03', '04', '05', '06'].map((day) =>
    entry('from OK to FIRING', day, `2026-07-${day}T12:00:00Z`),
  );
  expect(parseAlarmHistory(oldestFirst).firingTime).toBe('06');
  expect(parseAlarmHistory(oldestFirst).rows.at(-1)?.[0]).toContain('7/2/2026');
  const withoutTime = [entry('from OK to FIRING', '2', ''), entry('from OK to FIRING', '1')];
  expect(parseAlarmHistory(withoutTime).firingTime).toBe('2');
  const unknown = parseAlarmHistory([entry('from OK to FIRING'), entry('from FIRING to OK', '1')]);
  expect(unknown.firingTime).toBeUndefined();
});

test.each([
  ['5m', '5 minutes'],
  ['1m', '1 minute.'],
  ['0m', '0 minute.'],
  [undefined, '1 minute.'],
  ['m', '1 minute.'],
])('a resolution of %s is a delay of %s', (resolution, delay) => {
  expect(formatAlarmSummary({ query: 'q', resolution })).toBe(
    `The alarm fires when the query 'q' is satisfied, with a trigger delay of ${delay}`,
  );
});

test('a missing query is shown as "-"', () => {
  expect(formatAlarmSummary({})).toContain("the query '-' is");
});
