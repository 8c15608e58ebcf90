import { Image, type ImageSourcePropType, Pressable, View } from 'react-native';
import { Text } from 'src/components/Text';
import { t } from 'src/foundation/i18n';
import { PRESSED_OPACITY, styles } from 'src/foundation/theme';
import type { TenancyUsage } from 'src/foundation/types';
import { UsageType } from '../billing/account';
import { formatAmount, isolateRtlSymbol } from '../billing/currencies';
import { UnitType } from '../billing/units';

interface Props {
  title: string;
  unit: string;
  unitType: (typeof UnitType)[keyof typeof UnitType];
  usedValue: number;
  totalValue?: number;
  accountType: TenancyUsage['type'];
  billingUnitIcon: ImageSourcePropType;
  onPress?: () => void;
}

type Value = Pick<Props, 'unit' | 'unitType' | 'usedValue' | 'totalValue' | 'accountType'>;

export function billingValue({ unitType, usedValue, totalValue, accountType, ...value }: Value): string {
  if (unitType === UnitType.DAYS) return t('Billing.displayDays', { ...value, usedValue, totalValue });
  const unit = isolateRtlSymbol(value.unit);
  const used = formatAmount(usedValue);
  return accountType === UsageType.PAYG
    ? t('Billing.displayCharges', { unit, usedValue: used })
    : t('Billing.displayCreditValues', {
        unit,
        usedValue: used,
        totalValue: totalValue && formatAmount(totalValue),
      });
}

export function BillingCard(props: Props) {
  const { title, billingUnitIcon, onPress } = props;
  const value = billingValue(props);
  const accessibilityProps = { accessible: true, accessibilityLabel: `${title}: ${value}` };
  const content = (
    <>
      <Image source={billingUnitIcon} style={styles.billingCardIcon} />
      <Text adjustsFontSizeToFit numberOfLines={1} style={styles.billingCardTitle}>
        {title}
      </Text>
      {/* No `numberOfLines`: a truncated amount would be misleading. */}
      <Text style={styles.billingCardValues}>{value}</Text>
    </>
  );
  if (!onPress)
    return (
      <View {...accessibilityProps} accessibilityRole="text" style={styles.billingBox}>
        {content}
      </View>
    );
  return (
    <Pressable
      {...accessibilityProps}
      accessibilityRole="button"
      onPress={onPress}
      style={({ pressed }) => [styles.billingBox, pressed && { opacity: PRESSED_OPACITY }]}
    >
      {content}
    </Pressable>
  );
}
