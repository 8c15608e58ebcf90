const DAY_MS = 86_400_000;

export const Granularity = { DAILY: 'DAILY', HOURLY: 'HOURLY', MONTHLY: 'MONTHLY' } as const;
export const hourlyThreshold = 1;
export const daysThreshold = 31;

/** The distance in whole days, rounded up; which date comes first does not matter. */
export function daysBetween(a: Date, b: Date): number {
  return Math.ceil(Math.abs(b.getTime() - a.getTime()) / DAY_MS);
}

export function getGranularity(start: Date, end: Date) {
  return daysBetween(start, end) <= hourlyThreshold ? Granularity.HOURLY : Granularity.DAILY;
}

/** Splits a period into request windows and returns their bounds: the service accepts at most 31 days per request. */
export function getUsageDates(start: Date, end: Date): Date[] {
  const dates = [new Date(start)];
  let current = start;
  while (current < end && daysBetween(current, end) > daysThreshold) {
    current = new Date(current.getTime() + daysThreshold * DAY_MS);
    dates.push(current);
  }
  return [...dates, end];
}

export const getDateFormatForLimitsUsageAPI = (date: Date): string => date.toISOString();

/** UTC midnight of the date, plus `offsetDays`. */
export function startOfDay(date: Date, offsetDays = 0): Date {
  return new Date(Date.UTC(date.getUTCFullYear(), date.getUTCMonth(), date.getUTCDate() + offsetDays));
}

/** The current calendar month in UTC, from its first to its last millisecond. */
export function monthOf(date: Date): { start: Date; end: Date } {
  const first = (months: number) => Date.UTC(date.getUTCFullYear(), date.getUTCMonth() + months);
  return { start: new Date(first(0)), end: new Date(first(1) - 1) };
}

/** The same time of day on the calendar day before, in the phone's zone. */
export function yesterdayOf(now: Date): Date {
  const yesterday = new Date(now);
  yesterday.setDate(now.getDate() - 1);
  return yesterday;
}
