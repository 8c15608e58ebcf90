/*
 * Turns a limit, an optional description and an optional availability into the data of one list
 * row, and picks a status icon from the row's two numbers. A row starts out with an unknown
 * availability, which is replaced only when both reported figures are numbers. The icon choice
 * recognises that same -1, so the two functions must keep agreeing on it.
 */
import { ImageCatalog } from 'src/assets/icons';
import { limitNotAvailableValue } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';

const UNKNOWN = -1;
/** A limit gets the warning icon when at most this share of it is still available. */
const NEAR_LIMIT_RATIO = 0.2;

export interface LimitValue {
  name?: string;
  value?: number;
  /** "AD" when the limit applies per availability domain. */
  scopeType?: string;
  availabilityDomain?: string;
}

export interface ResourceAvailability {
  used?: number | null;
  available?: number | null;
}

export interface LimitRow {
  description: string;
  name: string;
  used: number;
  /** `UNKNOWN` when the service reported no availability. */
  available: number;
  serviceLimit: number;
  availableString: string;
  domain?: string;
}

export function limitRow(
  limit: LimitValue,
  description?: string,
  availability?: ResourceAvailability,
): LimitRow {
  const name = limit.name ?? '';
  const serviceLimit = limit.value ?? 0;
  // The expression removes everything up to the first colon of the domain, so "Abcd:XX-AD-1"
  // becomes "XX-AD-1"; a name without a colon stays whole.
  const row = {
    description: description || name,
    name,
    used: 0,
    available: UNKNOWN,
    serviceLimit,
    availableString: t('Limits.zeroOfZero'),
    domain: limit.availabilityDomain?.replace(/^[^:]*:/, ''),
  };
  // Null and undefined both fail the number test, so a half-filled answer counts as unknown, while
  // a reported 0 goes through.
  const { used, available } = availability ?? {};
  if (typeof used !== 'number' || typeof available !== 'number') return row;
  const availableString = t('Limits.limitAvailable', {
    available: formatLimit(available),
    serviceLimit: formatLimit(serviceLimit),
  });
  return { ...row, used, available, availableString };
}

/**
 * The order of the checks matters. Without the first one, an unknown -1 of 10 would give a
 * negative ratio and the near-limit icon, and a limit of 0 would be a divisor. An available 0 must
 * be caught before the ratio, which it would also satisfy. 2 of 10 is 0.2 and still near; 3 of 10
 * is 0.3 and is not.
 */
export function getLimitsIcon(available: number, serviceLimit: number) {
  const unknown = serviceLimit === 0 || available === UNKNOWN;
  if (unknown || [available, serviceLimit].includes(limitNotAvailableValue))
    return ImageCatalog.errorLoadingIcon;
  if (available === 0) return ImageCatalog.limitReached;
  return available / serviceLimit <= NEAR_LIMIT_RATIO ? ImageCatalog.limitNear : ImageCatalog.runningCheck;
}

/**
 * The fraction is split off first so that commas go into the whole part only: 1234567 becomes
 * "1,234,567", and 0.1234 stays as it is.
 */
function formatLimit(value: number): string {
  if (value === limitNotAvailableValue) return t('Limits.notAvailable');
  const [whole = '', ...fraction] = String(value).split('.');
  return [whole.replace(/\B(?=(\d{3})+$)/g, ','), ...fraction].join('.');
}
