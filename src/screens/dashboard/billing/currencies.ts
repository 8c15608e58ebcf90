import { formatNumber } from 'src/foundation/appUtils';

import { DEFAULT_CURRENCY_CODE, DEFAULT_CURRENCY_SYMBOL } from 'src/foundation/constants';
import type { TenancyUsage } from 'src/foundation/types';

const codesBySymbol = {
  $: 'ARS AUD BBD BMD BND BRL BSD CAD CLP COP FJD GYD HKD KYD LRD MXN NAD NZD SBD SGD SRD SVC TVD USD XCD',
  $U: 'UYU',
  $b: 'BOB',
  BZ$: 'BZD',
  C$: 'NIO',
  J$: 'JMD',
  NT$: 'TWD',
  RD$: 'DOP',
  TT$: 'TTD',
  Z$: 'ZWD',
  '£': 'EGP FKP GBP GGP GIP IMP JEP LBP SHP SYP',
  '€': 'EUR',
  '¥': 'CNY JPY',
  '¢': 'GHS',
  '₡': 'CRC',
  '₦': 'NGN',
  '₨': 'LKR MUR NPR PKR SCR',
  '₩': 'KPW KRW',
  '₪': 'ILS',
  '₫': 'VND',
  '₭': 'LAK',
  '₮': 'MNT',
  '₱': 'CUP PHP',
  '₴': 'UAH',
  '₹': 'INR',
  '₺': 'TRY',
  '₼': 'AZN',
  '₽': 'RUB',
  '฿': 'THB',
  '៛': 'KHR',
  '؋': 'AFN',
  '﷼': 'IRR OMR QAR SAR YER',
  'د.إ': 'AED',
  ƒ: 'ANG AWG',
  'B/.': 'PAB',
  Br: 'BYN',
  Bs: 'VEF',
  CHF: 'CHF',
  Ft: 'HUF',
  Gs: 'PYG',
  KM: 'BAM',
  Kč: 'CZK',
  L: 'HNL',
  Lek: 'ALL',
  MT: 'MZN',
  P: 'BWP',
  Q: 'GTQ',
  R: 'ZAR',
  RM: 'MYR',
  Rp: 'IDR',
  S: 'SOS',
  'S/.': 'PEN',
  kn: 'HRK',
  kr: 'DKK ISK NOK SEK',
  lei: 'RON',
  zł: 'PLN',
  'Дин.': 'RSD',
  ден: 'MKD',
  лв: 'BGN KGS KZT UZS',
};

const prefixes = new Map(
  Object.entries({
    AUD: 'AU',
    BRL: 'BR',
    CAD: 'CA',
    CNY: 'CN',
    DKK: 'DK-',
    GBP: 'GB',
    HKD: 'HK',
    JPY: 'JP',
    NOK: 'NO-',
    SEK: 'SE-',
    SGD: 'SG',
    USD: 'US',
  }),
);

const symbols = new Map(
  Object.entries(codesBySymbol).flatMap(([symbol, codes]) => codes.split(' ').map((code) => [code, symbol])),
);

/**
 * A right-to-left symbol would reorder the text around it, so it gets a left-to-right mark (U+200E) and is wrapped in a
 * bidi isolate (U+2068, U+2069).
 */
export const isolateRtlSymbol = (symbol: string) =>
  /[\u0600-\u06FF\uFB50-\uFDFF]/.test(symbol) ? `\u200E\u2068${symbol}\u2069` : symbol;

/** An unknown currency is shown by its code, because a default symbol would misstate the amount. */
export function getLocalizedCurrency(code?: string): TenancyUsage['currencyCode'] {
  if (!code) return { symbol: DEFAULT_CURRENCY_SYMBOL, prefix: DEFAULT_CURRENCY_CODE };
  return { symbol: symbols.get(code) ?? code, prefix: prefixes.get(code) ?? '' };
}

/** Rounded first, so that a tiny negative amount reads 0.00 and not -0.00. */
export const formatAmount = (amount: number): string => formatNumber(Number(amount.toFixed(2)));
