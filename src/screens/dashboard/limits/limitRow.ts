import { ImageCatalog } from 'src/assets/icons';
import { limitNotAvailableValue } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';

export interface LimitValue {
  name?: string;
  value?: number;
  /** "AD" when the limit holds per availability domain */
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
  /** -1 while nothing is known */
  available: number;
  serviceLimit: number;
  availableString: string;
  domain?: string;
}

export function limitRow(limit: LimitValue, description?: string, answer?: ResourceAvailability): LimitRow {
  const name = limit.name ?? '';
  const serviceLimit = limit.value ?? 0;
  const row = {
    description: description || name,
    name,
    used: 0,
    available: -1,
    serviceLimit,
    availableString: t('Limits.zeroOfZero'),
    domain: limit.availabilityDomain?.replace(/^[^:]*:/, ''),
  };
  const { used, available } = answer ?? {};
  if (typeof used !== 'number' || typeof available !== 'number') return row;
  const availableString = t('Limits.limitAvailable', {
    available: amount(available),
    serviceLimit: amount(serviceLimit),
  });
  return { ...row, used, available, availableString };
}

/** Near from 80 % in use on. */
export function getLimitsIcon(available: number, serviceLimit: number) {
  const unknown = serviceLimit === 0 || available === -1;
  if (unknown || [available, serviceLimit].includes(limitNotAvailableValue))
    return ImageCatalog.errorLoadingIcon;
  if (available === 0) return ImageCatalog.limitReached;
  return available / serviceLimit <= 0.2 ? ImageCatalog.limitNear : ImageCatalog.runningCheck;
}

function amount(value: number): string {
  if (value === limitNotAvailableValue) return t('Limits.notAvailable');
  const [whole = '', ...fraction] = String(value).split('.');
  return [whole.replace(/\B(?=(\d{3})+$)/g, ','), ...fraction].join('.');
}
