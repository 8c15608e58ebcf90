import { Image, StyleSheet, View } from 'react-native';
import { CardItemValue } from 'src/components/CardItemValue';
import { useLoad } from 'src/components/loads';
import { PlaceholderWithMedia } from 'src/components/Placeholders';
import { clientIn, usePlace } from 'src/data/place';
import { getErrorStatusCode } from 'src/foundation/appUtils';
import { t } from 'src/foundation/i18n';
import { styles } from 'src/foundation/theme';
import { kyrSdkIndex } from 'src/sdk';
import { logAllTelemetry, Metrics, TelemetryType } from 'src/telemetry';
import { Line } from '../Line';
import { getLimitsIcon, type LimitRow, type LimitValue, limitRow } from './limitRow';

interface Props {
  limitValue: LimitValue;
  /** The service that the limit was found for. */
  serviceName: string;
}

/** Gives nothing after a failure: the row then disappears. */
async function getLimitsAvailability(
  { limitValue, serviceName }: Props,
  regionName?: string,
  activeCompartmentId?: string,
): Promise<LimitRow | undefined> {
  let requestUrl = '';
  try {
    const { client, claims } = await clientIn(kyrSdkIndex.limits.LimitsClient, regionName);
    requestUrl = client.endpoint;
    const { name, value, scopeType, availabilityDomain } = limitValue;
    const { items } = await client.listLimitDefinitions({ compartmentId: claims.tenant, serviceName, name });
    const description = items[0]?.description;
    if (!value) return limitRow(limitValue, description);
    const { resourceAvailability } = await client.getResourceAvailability({
      compartmentId: activeCompartmentId || claims.tenant,
      serviceName,
      limitName: name ?? '',
      availabilityDomain: scopeType === 'AD' ? availabilityDomain : undefined,
    });
    return limitRow(limitValue, description, resourceAvailability);
  } catch (errorObject) {
    const metricStatusCode = getErrorStatusCode(errorObject);
    logAllTelemetry(Metrics.LIMIT_ITEM_ERROR, TelemetryType.Error, {
      metricStatusCode,
      errorObject,
      requestUrl,
    });
    return undefined;
  }
}

/** One limit, which looks up by itself what it is about and how much of it is left. */
export function LimitItemContainer(props: Props) {
  const { regionName, compartment } = usePlace();
  const hasName = Boolean(props.limitValue.name);
  const { result, isCurrent } = useLoad(JSON.stringify([regionName, compartment?.id]), async () => ({
    row: hasName ? await getLimitsAvailability(props, regionName, compartment?.id) : undefined,
  }));
  const isLoading = !isCurrent || !hasName;
  if (isLoading)
    return (
      <View style={[styles.cardContainer, styles.placeholderPadding]}>
        <PlaceholderWithMedia />
      </View>
    );
  return result?.row ? <LimitItem {...result.row} /> : null;
}

function LimitItem({ description, domain, available, availableString, serviceLimit }: LimitRow) {
  return (
    <View style={[styles.cardContainer, styles.carditem]}>
      <View style={look.texts}>
        <CardItemValue message={description} style={styles.boldText14} />
        {domain ? <Line name={t('Limits.domain')} value={domain} /> : null}
        <Line name={t('Limits.available')} value={availableString} />
      </View>
      <Image
        accessible={false}
        aria-hidden
        source={getLimitsIcon(available, serviceLimit)}
        style={styles.statusIcon}
      />
    </View>
  );
}

const look = StyleSheet.create({ texts: { flex: 1, gap: 2 } });
