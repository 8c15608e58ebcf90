import { useEffect } from 'react';
import { Image, type ImageSourcePropType, ScrollView, StyleSheet, View } from 'react-native';
import Svg, { Circle } from 'react-native-svg';
import { ImageCatalog } from 'src/assets/icons';
import { BackButtonHeader } from 'src/components/BackButtonHeader';
import { DividerLine } from 'src/components/DividerLine';
import { ErrorBanner } from 'src/components/ErrorBanner';
import type { AppNavigation } from 'src/components/navigators';
import { Text } from 'src/components/Text';
import { BILLINGPAGE } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { Colors, styles, windowWidth } from 'src/foundation/theme';
import type { TenancyUsage } from 'src/foundation/types';
import { tabStop } from 'src/platform/keyboard';
import { logAllTelemetry, PageVisitMetrics, TelemetryType } from 'src/telemetry';
import { formatAmount, signInText } from './currencies';

interface Props {
  usage?: TenancyUsage;
  navigation: AppNavigation;
}

export function BillingView({ usage, navigation }: Props) {
  useEffect(() => {
    logAllTelemetry(PageVisitMetrics.BILLING, TelemetryType.PageView, { analyticsMetricName: BILLINGPAGE });
  }, []);
  return (
    <View style={styles.container}>
      <BackButtonHeader title={t('HomeScreen.billingHeader')} navigation={navigation} />
      {usage ? <Figure usage={usage} /> : <ErrorBanner message={t('Billing.noBilling')} />}
    </View>
  );
}

const Figure = ({ usage }: { usage: TenancyUsage }) => (
  <ScrollView {...tabStop} contentContainerStyle={local.page}>
    <View style={[styles.cardContainer, local.card]}>
      <Text style={styles.detailsCardTitle}>{t('Billing.accountType')}</Text>
      <Text style={styles.boldText14}>{usage.type}</Text>
    </View>
    <View style={[styles.cardContainer, local.card, local.centred]}>
      <Text style={styles.billingUnitsInfoText}>{t('Billing.creditsUsed')}</Text>
      <NewProgressChart
        ratio={getUsageRatio(usage.amountUsed, usage.totalAmount)}
        width={Math.min(windowWidth, 170)}
        height={170}
        strokeWidth={16}
        radius={60}
      />
      <BillingUnitLine icon={ImageCatalog.coins} text={creditsText(usage)} />
      <DividerLine />
      <Text style={styles.billingUnitsInfoText}>{t('Billing.daysUsed')}</Text>
      <BillingUnitLine icon={ImageCatalog.calendar} text={daysText(usage)} />
    </View>
  </ScrollView>
);

export function getUsageRatio(amountUsed: number, totalAmount = 0): number {
  return totalAmount ? amountUsed / totalAmount : 0;
}

const creditsText = ({ currencyCode, amountUsed, totalAmount = 0 }: TenancyUsage) =>
  t('Billing.displayCreditValues', {
    unit: signInText(currencyCode.symbol),
    usedValue: formatAmount(amountUsed),
    totalValue: formatAmount(totalAmount),
  });

const daysText = ({ daysUsed, totalDays }: TenancyUsage) =>
  t('Billing.displayDays', {
    usedValue: daysUsed.toLocaleString(),
    totalValue: totalDays.toLocaleString(),
    unit: t('Billing.daysUnits'),
  });

const BillingUnitLine = ({ icon, text }: { icon: ImageSourcePropType; text: string }) => (
  <View style={[styles.rowAlignCenter, { gap: 8 }]}>
    <Image source={icon} style={styles.billingIcons} />
    <Text style={[styles.boldText14, { flexShrink: 1 }]}>{text}</Text>
  </View>
);

interface Ring {
  /** Above 1 the ring is full. */
  ratio: number;
  width: number;
  height: number;
  strokeWidth: number;
  radius: number;
}

function NewProgressChart({ ratio, width, height, strokeWidth, radius }: Ring) {
  const length = 2 * Math.PI * radius;
  const circle = { cx: width / 2, cy: height / 2, r: radius, strokeWidth, fill: 'none' };
  return (
    <Svg width={width} height={height} aria-hidden>
      <Circle {...circle} stroke={Colors.grey1} />
      {ratio > 0 && (
        <Circle
          {...circle}
          stroke={Colors.lightGreen}
          strokeLinecap="round"
          strokeDasharray={[length * Math.min(ratio, 1), length]}
          transform={`rotate(-90 ${circle.cx} ${circle.cy})`}
        />
      )}
    </Svg>
  );
}

const local = StyleSheet.create({
  page: { gap: 8, paddingBottom: 20 },
  card: { gap: 4, padding: 16 },
  centred: { alignItems: 'center', gap: 8 },
});
