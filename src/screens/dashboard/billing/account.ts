import { CLOUDCM } from 'src/foundation/constants';

/** The tenancy's account type, and whether the home screen shows billing for it. */

export const UsageType = {
  PROMO: 'Promotion',
  PAYG: 'Pay As You Go',
  PAID: 'Paid',
  FREE: 'Bellwyn',
} as const;
export const PricingModel = { PayAsYoGo: 'Pay As You Go', Annual: 'Annual', Monthly: 'Monthly' } as const;
export const ServiceStatus = { Active: 'Active', Expired: 'EXPIRED' } as const;
export const ProvisioningGroup = { CloudCM: 'CLOUDCM', PromoMB: 'PROMOMB' } as const;
export const CapabilitiesPromotionStatus = {
  Active: 'active',
  Expired: 'expired',
  GracePeriod: 'grace_period',
  None: 'none',
  Paid: 'converted_to_paid',
} as const;
export const CapabilitiesAccountStatus = { Active: 'active', Terminated: 'terminated' } as const;
export const CapabilitiesBillingWhitelist = {
  ConsoleBillingWhitelist: 'console-billing-whitelist',
  HomepageBillingUsage: 'homepage-billing-usage',
  BillingNavigation: 'billing-navigation',
} as const;
export const CONSOLE_HOME_PAGE_KEY = 'CONSOLE_HOME_PAGE';
export const CONSOLE_HOME_PAGE_VALUE = 'KYR CONSOLE';

export interface AccountInfo {
  promotionStatus?: string;
  freeTierOnly?: boolean;
  freeTierEnabled?: boolean;
}

export interface Capabilities {
  accountInfo?: AccountInfo;
  'console-billing-whitelist'?: { 'homepage-billing-usage'?: boolean; 'billing-navigation'?: boolean };
}

export interface Promotion {
  timeStart?: string;
  timeEnd?: string;
  amount?: number;
  isIntentToPay?: boolean;
  currencyUnit?: string;
}

export interface PurchaseEntitlement {
  serviceDefinition?: { type?: string };
  promotion?: Promotion;
  customAttributes?: { name?: string; value?: string }[];
}

export interface PurchaseInfo {
  billStart: string;
  billEnd: string;
  billTotalPurchased?: number;
  billTotalBalance?: number;
  billCurrency?: string;
}

export interface Commitment {
  timeStart: string;
  timeEnd: string;
  quantity?: string;
  availableAmount?: string;
}

export interface SubscribedService {
  status?: string;
  pricingModel?: string;
  product?: { provisioningGroup?: string };
  commitmentServices?: Commitment[];
}

export interface Subscription {
  currency?: { isoCode?: string };
  subscribedServices?: SubscribedService[];
}

export interface ZeltSubscriptionSummary {
  commitments?: Commitment[];
  currency?: string;
  pricingModel?: string;
  subscribedServiceStatus?: string;
}

export const isFreeTierOnlyAccount = (account?: AccountInfo) => account?.freeTierOnly === true;
export const isFreeTierEnabled = (account?: AccountInfo) => account?.freeTierEnabled === true;
export const isActivePromotionAccount = (account?: AccountInfo) =>
  account?.promotionStatus === CapabilitiesPromotionStatus.Active;
export const isTrialInactive = (account?: AccountInfo) =>
  account?.promotionStatus === CapabilitiesPromotionStatus.GracePeriod ||
  account?.promotionStatus === CapabilitiesPromotionStatus.Expired;
export const isLegacyExpiredPromoAccount = (account?: AccountInfo) =>
  !isFreeTierOnlyAccount(account) && isTrialInactive(account);

export const isPAIDSubscription = (info?: PurchaseInfo) => (info?.billTotalPurchased ?? 0) > 0;
export const isPAYGOSubscription = (infos?: PurchaseInfo[]) => !infos?.some(isPAIDSubscription);

/** Billing on the home screen needs both capability flags. */
export function isBillingSwitchedOn(capabilities: Capabilities): boolean {
  const switches = capabilities[CapabilitiesBillingWhitelist.ConsoleBillingWhitelist];
  if (!switches) throw new Error('The capabilities lack the billing switches');
  return (
    switches[CapabilitiesBillingWhitelist.HomepageBillingUsage] === true &&
    switches[CapabilitiesBillingWhitelist.BillingNavigation] === true
  );
}

export function getCloudCMSummary(entitlements: PurchaseEntitlement[]): PurchaseEntitlement | undefined {
  return entitlements.find(({ serviceDefinition }) => equalsIgnoreCase(serviceDefinition?.type, CLOUDCM));
}

/** Billing is shown only for tenancies whose console home page is the KYR console. */
export function checkTasWhitelistForTenant(entitlements: PurchaseEntitlement[]): boolean {
  const attributes = getCloudCMSummary(entitlements)?.customAttributes;
  const homePage = attributes?.find(({ name }) => equalsIgnoreCase(name, CONSOLE_HOME_PAGE_KEY));
  return equalsIgnoreCase(homePage?.value, CONSOLE_HOME_PAGE_VALUE);
}

/** Summarises the subscription by its one active service, or else its first expired one. */
export function summarizeZeltSubscription(items: Subscription[] = []): ZeltSubscriptionSummary | null {
  const [subscription] = items;
  if (items.length !== 1 || !subscription?.subscribedServices?.length) return null;

  const services = subscription.subscribedServices.filter(
    ({ product }) => product && product.provisioningGroup !== ProvisioningGroup.PromoMB,
  );
  const active = services.filter(({ status }) => equalsIgnoreCase(status, ServiceStatus.Active));
  if (active.length > 1 || services.length === 0) return null;

  const service = active[0] ?? services.find(({ status }) => equalsIgnoreCase(status, ServiceStatus.Expired));
  if (!service) throw new Error('The subscription has neither an active nor an expired service');
  return {
    commitments: service.commitmentServices,
    currency: subscription.currency?.isoCode,
    pricingModel: service.pricingModel,
    subscribedServiceStatus: service.status,
  };
}

/** The single current commitment, PAYG if there is none, or null if the data is ambiguous. */
export function currentCommitment(
  summary: ZeltSubscriptionSummary,
  now: Date,
): Commitment | typeof UsageType.PAYG | null {
  if (!equalsIgnoreCase(summary.subscribedServiceStatus, ServiceStatus.Active)) return UsageType.PAYG;
  if (!summary.commitments) throw new Error('The active service lacks its commitments.');

  const [commitment, ...others] = summary.commitments.filter((it) => isWithin(now, it.timeStart, it.timeEnd));
  if (!commitment) return UsageType.PAYG;
  if (others.length > 0) return null;
  if (equalsIgnoreCase(summary.pricingModel, PricingModel.PayAsYoGo)) return UsageType.PAYG;
  return equalsIgnoreCase(summary.pricingModel, PricingModel.Annual) ? commitment : null;
}

/** Both bounds are exclusive. */
export function isWithin(now: Date, start: string, end: string): boolean {
  return new Date(start) < now && now < new Date(end);
}

const equalsIgnoreCase = (text: string | undefined, other: string) =>
  text?.toUpperCase() === other.toUpperCase();
