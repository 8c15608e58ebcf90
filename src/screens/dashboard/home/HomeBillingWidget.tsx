import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { ImageCatalog } from 'src/assets/icons';
import { Card } from 'src/components/Card';
import { ErrorBanner } from 'src/components/ErrorBanner';
import type { AppNavigation } from 'src/components/navigators';
import { PlaceholderWithMedia } from 'src/components/Placeholders';
import { BILLINGPAGE, BILLINGWIDGET } from 'src/foundation/constants';
import { type TextKey, t } from 'src/foundation/i18n';
import { Spacing, styles } from 'src/foundation/theme';
import type { TenancyUsage } from 'src/foundation/types';
import { EventType, postAnalytics } from 'src/telemetry';
import { UsageType } from '../billing/account';
import { UnitType } from '../billing/units';
import { SectionHeader } from '../SectionHeader';
import { fillsHeight, StableHeight } from '../StableHeight';
import { BillingCard } from './BillingCard';
import type { Billing } from './billing';

interface Props {
  /** Undefined for a user who sees no charges. */
  billing?: Billing;
  navigation: AppNavigation;
}

/** The charges and elapsed days of the current billing period. */
export function HomeBillingWidget({ billing, navigation }: Props) {
  if (!billing) return null;
  const { usage, usageFetchError, isLoading } = billing;
  return (
    <View>
      <SectionHeader title={t('HomeScreen.billingHeader')} />
      <StableHeight
        content={usage && <HomeBillingTiles usage={usage} navigation={navigation} />}
        model={<TileModel />}
      >
        {usageFetchError && <ErrorBanner message={t('Billing.noBilling')} style={fillsHeight} />}
        {isLoading && (
          <Card style={local.placeholder}>
            <PlaceholderWithMedia />
          </Card>
        )}
      </StableHeight>
    </View>
  );
}

/** A tile with one line each is as high as the row. */
const TileModel = () => (
  <View style={styles.homePageBilling}>
    <BillingCard
      title="&nbsp;"
      unit=""
      unitType={UnitType.CURRENCY}
      usedValue={0}
      billingUnitIcon={ImageCatalog.creditCard}
      accountType={UsageType.PAYG}
    />
  </View>
);

const charges = {
  money: 'Billing.widgetPaidCharges',
  days: 'Billing.widgetPaidDaysElapsed',
  icon: ImageCatalog.creditCard,
} as const;

const tiles = {
  [UsageType.PROMO]: {
    money: 'Billing.widgetPromoCreditsUsed',
    days: 'Billing.widgetPromoDaysElapsed',
    icon: ImageCatalog.coins,
  },
  [UsageType.PAYG]: charges,
  [UsageType.PAID]: charges,
} as const satisfies Record<TenancyUsage['type'], { money: TextKey; days: TextKey; icon: unknown }>;

function HomeBillingTiles({ usage, navigation }: { usage: TenancyUsage; navigation: AppNavigation }) {
  const { type: accountType, currencyCode, amountUsed, totalAmount, daysUsed, totalDays } = usage;
  useEffect(() => {
    postAnalytics(BILLINGWIDGET, EventType.PAGE_VIEW_EVENT, { accountType });
  }, [accountType]);

  const { money, days, icon } = tiles[accountType];
  // Only trial accounts have a billing screen.
  const onPress = accountType === UsageType.PROMO ? () => navigation.navigate(BILLINGPAGE) : undefined;
  return (
    <View style={styles.homePageBilling}>
      <BillingCard
        title={t(money)}
        unit={currencyCode.symbol}
        unitType={UnitType.CURRENCY}
        usedValue={amountUsed}
        totalValue={accountType === UsageType.PAYG ? undefined : totalAmount}
        billingUnitIcon={icon}
        accountType={accountType}
        onPress={onPress}
      />
      <BillingCard
        title={t(days)}
        unit="days"
        unitType={UnitType.DAYS}
        usedValue={daysUsed}
        totalValue={totalDays}
        billingUnitIcon={ImageCatalog.calendar}
        accountType={accountType}
        onPress={onPress}
      />
    </View>
  );
}

const local = StyleSheet.create({
  placeholder: { ...fillsHeight, justifyContent: 'center', paddingHorizontal: Spacing.l },
});
