import { useEffect } from 'react';
import { Image, type ImageSourcePropType, ScrollView, StyleSheet, View } from 'react-native';
import Svg, { Circle } from 'react-native-svg';
import { ImageCatalog } from 'src/assets/icons';
import { BackButtonHeader } from 'src/components/BackButtonHeader';
import { Card } from 'src/components/Card';
import { DividerLine } from 'src/components/DividerLine';
import { ErrorBanner } from 'src/components/ErrorBanner';
import type { AppNavigation } from 'src/components/navigators';
import { Text } from 'src/components/Text';
import { BILLINGPAGE } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { Palette, Spacing, styles, Typography, windowWidth } from 'src/foundation/theme';
import type { TenancyUsage } from 'src/foundation/types';
import { tabStop } from 'src/platform/keyboard';
import { logAllTelemetry, PageVisitMetrics, TelemetryType } from 'src/telemetry';
import { formatAmount, isolateRtlSymbol } from './currencies';

const CHART_SIZE = 170;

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
      {usage ? <UsageCards usage={usage} /> : <ErrorBanner message={t('Billing.noBilling')} />}
    </View>
  );
}

const UsageCards = ({ usage }: { usage: TenancyUsage }) => (
  <ScrollView {...tabStop} contentContainerStyle={local.page}>
    <Card padded style={local.accountType}>
      <Text style={local.label}>{t('Billing.accountType')}</Text>
      <Text style={styles.boldText14}>{usage.type}</Text>
    </Card>
    <Card padded style={styles.billingUnitsContainer}>
      <Text style={styles.billingUnitsInfoText}>{t('Billing.creditsUsed')}</Text>
      <NewProgressChart
        ratio={getUsageRatio(usage.amountUsed, usage.totalAmount)}
        width={Math.min(windowWidth, CHART_SIZE)}
        height={CHART_SIZE}
        strokeWidth={16}
        radius={60}
      />
      <BillingUnitLine icon={ImageCatalog.coins} text={creditsText(usage)} />
      <DividerLine />
      <Text style={styles.billingUnitsInfoText}>{t('Billing.daysUsed')}</Text>
      <BillingUnitLine icon={ImageCatalog.calendar} text={daysText(usage)} />
    </Card>
  </ScrollView>
);

export function getUsageRatio(amountUsed: number, totalAmount = 0): number {
  return totalAmount ? amountUsed / totalAmount : 0;
}

const creditsText = ({ currencyCode, amountUsed, totalAmount = 0 }: TenancyUsage) =>
  t('Billing.displayCreditValues', {
    unit: isolateRtlSymbol(currencyCode.symbol),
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
  <View style={[styles.rowAlignCenter, { gap: Spacing.s }]}>
    <Image source={icon} style={styles.billingIcons} />
    <Text style={[styles.boldText14, { flexShrink: 1 }]}>{text}</Text>
  </View>
);

interface ProgressChartProps {
  /** Above 1 the ring is full. */
  ratio: number;
  width: number;
  height: number;
  strokeWidth: number;
  radius: number;
}

function NewProgressChart({ ratio, width, height, strokeWidth, radius }: ProgressChartProps) {
  const circumference = 2 * Math.PI * radius;
  const circle = { cx: width / 2, cy: height / 2, r: radius, strokeWidth, fill: 'none' };
  return (
    <Svg width={width} height={height} aria-hidden>
      <Circle {...circle} stroke={Palette.surface} />
      {ratio > 0 && (
        <Circle
          {...circle}
          stroke={Palette.action}
          strokeLinecap="round"
          strokeDasharray={[circumference * Math.min(ratio, 1), circumference]}
          transform={`rotate(-90 ${circle.cx} ${circle.cy})`}
        />
      )}
    </Svg>
  );
}

const local = StyleSheet.create({
  page: { gap: Spacing.l, paddingBottom: Spacing.xl },
  accountType: { gap: Spacing.xs },
  label: { ...Typography.body, color: Palette.secondaryText },
});
