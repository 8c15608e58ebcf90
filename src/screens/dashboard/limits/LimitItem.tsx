import { Image, StyleSheet, View } from 'react-native';
import { Card } from 'src/components/Card';
import { CardItemValue } from 'src/components/CardItemValue';
import { ListRow } from 'src/components/ListRow';
import { PlaceholderWithMedia } from 'src/components/Placeholders';
import { requireList, requireRecord, useActiveScope, useCloudQuery } from 'src/data';
import { retryPageRequest } from 'src/foundation/appUtils';
import { t } from 'src/foundation/i18n';
import { Spacing, styles } from 'src/foundation/theme';
import { kyrSdkIndex } from 'src/sdk';
import { Metrics } from 'src/telemetry';
import { LabeledValue } from '../LabeledValue';
import {
  getLimitsIcon,
  type LimitRow,
  type LimitValue,
  limitRow,
  type ResourceAvailability,
} from './limitRow';

interface Props {
  limitValue: LimitValue;
  /** The service that the limit belongs to. */
  serviceName: string;
}

/** A limit without a name can't be looked up, and keeps its placeholder. */
function useLimitRow({ limitValue, serviceName }: Props) {
  const { regionName, compartment } = useActiveScope();
  const { name = '', value, scopeType, availabilityDomain } = limitValue;
  return useCloudQuery({
    key: ['limit', serviceName, limitValue, compartment?.id],
    loadsOnce: true,
    region: regionName,
    enabled: Boolean(name),
    client: kyrSdkIndex.limits.LimitsClient,
    metrics: { error: Metrics.LIMIT_ITEM_ERROR },
    checksKey: false,
    async load(client, { claims, signal }): Promise<LimitRow> {
      // Ten rows load at once, so a busy service refuses some requests. One that doesn't answer is asked once.
      const mayRepeat = (_: unknown, statusCode?: number) => statusCode !== undefined && !signal?.aborted;
      const retryConfiguration = { ...retryPageRequest(), mayRepeat };
      const { items } = await client.listLimitDefinitions({
        compartmentId: claims.tenant,
        serviceName,
        name,
        retryConfiguration,
      });
      const description = requireList<{ description?: string }>(items, 'description?')[0]?.description;
      if (!value) return limitRow(limitValue, description);
      const { resourceAvailability } = await client.getResourceAvailability({
        compartmentId: compartment?.id || claims.tenant,
        serviceName,
        limitName: name,
        availabilityDomain: scopeType === 'AD' ? availabilityDomain : undefined,
        retryConfiguration,
      });
      return limitRow(
        limitValue,
        description,
        requireRecord<ResourceAvailability>(resourceAvailability ?? {}),
      );
    },
  });
}

/** One limit. It loads its own description and availability, and renders nothing if that fails. */
export function LimitItemContainer(props: Props) {
  const { data: row, isLoading } = useLimitRow(props);
  if (isLoading)
    return (
      <Card padded style={local.card}>
        <PlaceholderWithMedia />
      </Card>
    );
  return row ? <LimitItem {...row} /> : null;
}

function LimitItem({ description, domain, available, availableString, serviceLimit }: LimitRow) {
  return (
    <Card style={local.card}>
      <ListRow
        trailing={
          <Image
            accessible={false}
            aria-hidden
            source={getLimitsIcon(available, serviceLimit)}
            style={styles.statusIcon}
          />
        }
      >
        <View style={local.texts}>
          <CardItemValue message={description} style={styles.boldText14} />
          {domain ? <LabeledValue name={t('Limits.domain')} value={domain} /> : null}
          <LabeledValue name={t('Limits.available')} value={availableString} />
        </View>
      </ListRow>
    </Card>
  );
}

const local = StyleSheet.create({
  card: { marginBottom: Spacing.s },
  texts: { gap: Spacing.xxs },
});
