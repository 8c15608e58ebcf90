import { Image, type ImageSourcePropType, Pressable, View } from 'react-native';
import { Text } from 'src/components/Text';
import { t } from 'src/foundation/i18n';
import { styles } from 'src/foundation/theme';
import type { TenancyUsage } from 'src/foundation/types';
import { UsageType } from '../billing/account';
import { formatAmount, signInText } from '../billing/currencies';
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
  const unit = signInText(value.unit);
  const used = formatAmount(usedValue);
  return accountType === UsageType.PAYG
    ? t('Billing.displayCharges', { unit, usedValue: used })
    : t('Billing.displayCreditValues', {
        unit,
        usedValue: used,
        totalValue: totalValue && formatAmount(totalValue),
      });
}

/** One tile of the billing figure. */
export function BillingCard(props: Props) {
  const { title, billingUnitIcon, onPress } = props;
  const value = billingValue(props);
  const spoken = { accessible: true, accessibilityLabel: `${title}: ${value}` };
  const content = (
    <>
      <Image source={billingUnitIcon} style={styles.billingCardIcon} />
      <Text adjustsFontSizeToFit numberOfLines={1} style={styles.billingCardTitle}>
        {title}
      </Text>
      {/* An amount that is cut short is another amount. */}
      <Text style={styles.billingCardValues}>{value}</Text>
    </>
  );
  if (!onPress)
    return (
      <View {...spoken} accessibilityRole="text" style={styles.billingBox}>
        {content}
      </View>
    );
  return (
    <Pressable
      {...spoken}
      accessibilityRole="button"
      onPress={onPress}
      style={({ pressed }) => [styles.billingBox, pressed && { opacity: 0.7 }]}
    >
      {content}
    </Pressable>
  );
}
