import { device } from 'src/platform/device';
import { fetchNetworkState } from 'src/platform/network';
import {
  FixedTimeDelayStrategy,
  MaxAttemptsTerminationStrategy,
  type RetryConfiguration,
} from 'src/sdk/common';
import { HomePageBanner, NODATA, ResourcePollingTimeInterval } from './constants';
import { buildEnvironment } from './settings';
import { store } from './store';
import type { RegionMapping } from './types';

export const timezones = { local: 'Local', utc: 'UTC' } as const;

/** A remote switch comes as a boolean or as its text; an absent one is off. */
export function isSwitchOn(value: unknown): boolean {
  return value === true || value === 'true';
}

/** Milliseconds between two polls of a resource: the feature flag, if it starts with a positive whole number. */
export function pollingDuration(): number {
  const flag = Number.parseInt(String(store.getState().FeatureFlags?.pollingDuration), 10);
  return flag > 0 ? flag : ResourcePollingTimeInterval.Medium_Interval_7000;
}

/** The status with which a service refused a call. */
export function getErrorStatusCode(error: unknown): number | undefined {
  const { statusCode, status } = (error ?? {}) as { statusCode?: number; status?: number };
  return statusCode || status || undefined;
}

export function getActiveRegion(): RegionMapping | undefined {
  return store.getState().ActiveRegion?.activeRegion;
}

export function setBannerStatus(bannerStatus: boolean): void {
  store.dispatch({ type: HomePageBanner, payload: { bannerStatus } });
}

export function parseEnvironment(): typeof buildEnvironment {
  return buildEnvironment;
}

/** Waits up to two seconds for a phone that doesn't know yet whether it reaches the internet. */
export async function checkInternetConnectivity(): Promise<boolean> {
  let state = await fetchNetworkState();
  for (let repeats = 0; repeats < 11 && (state.isInternetReachable ?? null) === null; repeats++) {
    await new Promise((resolve) => setTimeout(resolve, 200));
    state = await fetchNetworkState();
  }
  return Boolean(state.isConnected && state.isInternetReachable);
}

/** Milliseconds for which a customer is kept waiting for a service, where the app can go on without its answer. */
export const LOAD_TIMEOUT_MS = 15_000;

/** The result, or nothing when it takes longer than so many milliseconds. What was begun goes on. */
export async function withTimeout<Result>(
  milliseconds: number,
  work: Promise<Result>,
): Promise<Result | undefined> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise<undefined>((resolve) => {
    timer = setTimeout(resolve, milliseconds, undefined);
  });
  try {
    return await Promise.race([work, late]);
  } finally {
    clearTimeout(timer);
  }
}

/** For calls that are made once. */
export function retryRequestUpdate(): RetryConfiguration {
  return { terminationStrategy: new MaxAttemptsTerminationStrategy(1) };
}

export function retryRequestUpdateTime(attempts: number, delaySeconds: number): RetryConfiguration {
  return {
    terminationStrategy: new MaxAttemptsTerminationStrategy(attempts),
    delayStrategy: new FixedTimeDelayStrategy(delaySeconds),
  };
}

/** The text of the first answer that succeeds, or nothing after so many tries. */
export async function fetch_retry(
  url: string,
  options: RequestInit | undefined,
  tries: number,
): Promise<string | undefined> {
  for (let tried = 0; tried < tries; tried++) {
    const response = await fetch(url, options).catch(() => undefined);
    if (response?.ok) return response.text();
  }
  return undefined;
}

/** 1234.5 gives 1,234.50. */
export function formatNumber(value: number): string {
  return value.toFixed(2).replace(/\d(?=(\d{3})+\.)/g, '$&,');
}

export const byteUnits = ['Bytes', 'KB', 'MB', 'GB', 'TB'];

/** A size in its largest fitting unit: 1536 gives 1.5 KB. */
export function convertBytes(bytes: number): string {
  if (bytes === 0) return '0 (Bytes)';
  // Compared, not calculated: a logarithm is a hair too small at some powers.
  const power = byteUnits.findLastIndex((_, index) => index === 0 || Math.abs(bytes) >= 1024 ** index);
  return `${power === 0 ? bytes : (bytes / 1024 ** power).toFixed(1)} ${byteUnits[power]}`;
}

function sortBy<Item extends object>(list: Item[], key: string, direction: 1 | -1): Item[] {
  const textOf = (item: Item) => String((item as Record<string, unknown>)[key] ?? '').toLowerCase();
  return list.sort((a, b) => {
    const [first, second] = [textOf(a), textOf(b)];
    return first === second ? 0 : first > second ? direction : -direction;
  });
}

/** Sorts a list in place by the text under a key, whatever its case. */
export function sortListByKey<Item extends object>(list: Item[], key = 'name'): Item[] {
  return sortBy(list, key, 1);
}

export function sortListByReverseKey<Item extends object>(list: Item[], key = 'name'): Item[] {
  return sortBy(list, key, -1);
}

export function capitalizeWord(word: string): string {
  return word.charAt(0).toUpperCase() + word.slice(1);
}

/** A time as the customer set it: in UTC, or in the phone's own zone and manner with the zone's name. */
export function formatDate(
  value: Date | string | undefined | null,
  timezone: string | undefined = store.getState().Timezone?.timezone,
): string {
  const date = new Date(value || Number.NaN);
  if (Number.isNaN(date.getTime())) return NODATA;
  if (timezone === timezones.utc) return date.toUTCString();
  return `${date.toLocaleString()} ${zoneOf(date.toString())}`;
}

/** "… GMT+0100 (Central European Standard Time)": the name, or east of Greenwich at least the offset. */
function zoneOf(longText: string): string {
  const name = /\((.*?)\)/.exec(longText)?.[1];
  if (name !== undefined) return name;
  const offset = longText.split(' ')[5] ?? '';
  return offset.includes('-', 1) ? '' : offset;
}

export function isPinOrFingerprintSet(): Promise<boolean> {
  return device.isPinOrFingerprintSet();
}
