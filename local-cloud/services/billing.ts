/*
 * Answers the billing questions of the local cloud: entitlements, capabilities, subscriptions and
 * usage. Each handler first passes the tenancy named in the request to `requestedAccount`, which
 * compares it with the signer's and yields the account. The answers are then derived from that one
 * account, so the different services agree on plan, currency and amounts. The accounts are kept
 * per cloud, while the dates are computed from the cloud's clock at each request.
 */
import { SecondLevelDomain } from 'src/foundation/settings';
import { UsageapiClient } from 'src/sdk/usageapi';
import { OrganizationSubscriptionClient } from 'src/sdk/zeltorganizationsubscription';
import { SubscriptionClient } from 'src/sdk/zeltsubscription';
import { type Cloud, type CloudRequest, type Service, stateOf } from '../cloud';
import { notFound } from '../response';
import { sdkService } from '../sdkService';
import { requireSignature, signerOf } from '../signature';

/** How a tenancy pays. */
type Plan = 'payAsYouGo' | 'trial' | 'commitment';

interface Account {
  plan: Plan;
  /** What the period has cost so far. */
  spent: number;
  /** The credits of a trial, or the amount bought in advance. */
  bought: number;
  currency: string;
}

/**
 * The defaults suit pay-as-you-go, where nothing is bought in advance.
 */
const account = (plan: Plan, spent: number, bought = 0, currency = 'USD'): Account => ({
  plan,
  spent,
  bought,
  currency,
});

/** By the tenancy's name. The default is pay-as-you-go. */
export const accounts = stateOf(
  (): Record<string, Account> => ({
    harbour: account('payAsYouGo', 412.08),
    meadow: account('trial', 126.5, 300, 'EUR'),
    summit: account('commitment', 1_284.5, 2_500),
  }),
);

const DAY_MS = 86_400_000;

/** The period of a trial or a commitment: ten days have passed, twenty are to come. */
function period(cloud: Cloud): string[] {
  // Reads the cloud's clock, not the system's, so the period moves with it. At noon on 11 March
  // (UTC) it runs from noon on 1 March to noon on 31 March.
  const now = cloud.now();
  return [-10, 20].map((days) => new Date(now + days * DAY_MS).toISOString());
}

/** The signer's billing account; 404 for any other tenancy. */
function requestedAccount(
  tenancyId: string | null | undefined,
  request: CloudRequest,
  cloud: Cloud,
): Account {
  // The id decides about access, while the name is the key into `accounts`.
  const { id, name } = signerOf(request, cloud).tenancy;
  // A missing parameter arrives as null or undefined, never equals the id and so gives 404 too.
  // Throwing spares the handlers a check of their own.
  if (tenancyId !== id) throw notFound();
  // A tenancy without an entry pays as it goes, has spent 0 and uses USD.
  return accounts(cloud)[name] ?? account('payAsYouGo', 0);
}

const param = (name: string, { url }: CloudRequest) => url.searchParams.get(name);

/** Purchase entitlements. */
const commercial: Service = {
  host: `commercial.{region}.${SecondLevelDomain}`,
  guard: requireSignature,
  routes: {
    'GET /20180827/purchaseEntitlements': (request, cloud) => {
      // The tenancy's id comes in `compartmentId` here, but in `tenancyId` or in the body for
      // other operations.
      const { plan, bought, currency } = requestedAccount(param('compartmentId', request), request, cloud);
      const [timeStart, timeEnd] = period(cloud);
      // There is one entitlement for every plan; unless the plan is a trial, its `promotion` is
      // the value `false`, not a missing property.
      return [
        {
          serviceDefinition: { type: 'CLOUDCM' },
          customAttributes: [{ name: 'CONSOLE_HOME_PAGE', value: 'KYR CONSOLE' }],
          promotion: plan === 'trial' && {
            timeStart,
            timeEnd,
            amount: bought,
            isIntentToPay: false,
            currencyUnit: currency,
          },
        },
      ];
    },
  },
};

/** Account capabilities, subscription info and usage records. */
const accounting: Service = {
  host: `identity.{region}.${SecondLevelDomain}`,
  guard: requireSignature,
  routes: {
    'GET /20160918/compartments/{compartmentId}/capabilities': (request, cloud) => {
      const { plan } = requestedAccount(request.params.compartmentId, request, cloud);
      return {
        capabilities: {
          accountInfo: {
            promotionStatus: plan === 'trial' ? 'active' : 'none',
            freeTierOnly: false,
            freeTierEnabled: true,
          },
          'console-billing-whitelist': { 'homepage-billing-usage': true, 'billing-navigation': true },
        },
      };
    },
    'GET /20190111/subscriptionInfo': (request, cloud) => {
      const { plan, bought, spent, currency } = requestedAccount(param('tenancyId', request), request, cloud);
      // Only a commitment has purchase information, so the other plans get the same 404 as a
      // foreign tenancy.
      if (plan !== 'commitment') throw notFound();
      const [billStart, billEnd] = period(cloud);
      // For the summit tenancy, 2,500 bought less 1,284.5 spent leaves a balance of 1,215.5.
      return {
        purchaseInfoList: [
          {
            billStart,
            billEnd,
            billTotalPurchased: bought,
            billTotalBalance: bought - spent,
            billCurrency: currency,
          },
        ],
      };
    },
    'GET /20190111/usageRecords': (request, cloud) => {
      const { spent, currency } = requestedAccount(param('tenancyId', request), request, cloud);
      return [{ currency, costs: [{ computedAmount: spent }] }];
    },
  },
};

const usage = sdkService(UsageapiClient, {
  requestSummarizedUsages: (request, cloud) => {
    // This operation is a POST-style query: the tenancy is read from the JSON body instead of the
    // URL.
    const { spent, currency } = requestedAccount(JSON.parse(request.text).tenantId, request, cloud);
    return { items: [{ computedAmount: spent, currency }] };
  },
});

/** The newer source of subscriptions, which a feature flag turns on. */
const organizations = sdkService(OrganizationSubscriptionClient, {
  listOrganizationSubscriptions: (request, cloud) => {
    // Called only for its check, which throws for a foreign tenancy; the account itself is not
    // needed.
    requestedAccount(param('compartmentId', request), request, cloud);
    return [{ id: 'kyrid1.subscription.1' }];
  },
});

const subscriptions = sdkService(SubscriptionClient, {
  listSubscriptions: (request, cloud) => {
    const { plan, bought, spent, currency } = requestedAccount(
      param('compartmentId', request),
      request,
      cloud,
    );
    const [timeStart, timeEnd] = period(cloud);
    // Built for every plan but sent only for a commitment, as `commitmentServices` below stays
    // empty otherwise. The amounts are text here, such as "2500" and "1215.5", unlike the numbers
    // in `subscriptionInfo`.
    const commitment = {
      timeStart,
      timeEnd,
      quantity: String(bought),
      availableAmount: String(bought - spent),
    };
    const service = {
      status: 'ACTIVE',
      pricingModel: plan === 'commitment' ? 'ANNUAL' : 'PAY AS YOU GO',
      product: { provisioningGroup: 'CLOUDCM' },
      commitmentServices: plan === 'commitment' ? [commitment] : [],
    };
    // Trials are reported as PAY AS YOU GO as well, so this answer alone does not tell them apart
    // from paying tenancies.
    return [{ currency: { isoCode: currency }, subscribedServices: [service] }];
  },
});

export const billing = [commercial, accounting, usage, organizations, subscriptions];
