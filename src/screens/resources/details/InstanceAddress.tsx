import { TextPlaceholder } from 'src/components/Placeholders';
import { type CallContext, requireList, useCloudQuery } from 'src/data';
import { retryPageRequest } from 'src/foundation/appUtils';
import { NODATA } from 'src/foundation/constants';
import { kyrSdkIndex } from 'src/sdk';
import type { ComputeClient } from 'src/sdk/core';
import { Metrics, reportFailure } from 'src/telemetry';
import type { Instance, Vnic, VnicAttachment } from '../records';
import { useReloadWithPage } from '../useReloadWithPage';
import { FieldText } from './ResourceElement';

interface Props {
  field: 'publicIp' | 'privateIp';
  instance: Instance;
  region: string;
  /** When the instance was last fetched. Until an interface is found, each fetch starts the lookup anew. */
  fetchedAt: number;
}

/** An IP address of an instance's primary network interface. Both addresses share one query. */
export function InstanceAddress({ field, instance, region, fetchedAt }: Props) {
  const vnic = useCloudQuery({
    key: ['primaryVnic', instance.id],
    loadsOnce: true,
    region,
    client: kyrSdkIndex.core.ComputeClient,
    metrics: { error: Metrics.COMPUTE_NETWORK_ATTACHMENTS_ERROR },
    load: (client, context) => gatherNetworkDetails(client, instance, context),
  });
  useReloadWithPage(fetchedAt, vnic, !vnic.data || vnic.error !== undefined);

  if (vnic.isLoading) return <TextPlaceholder width={40} height={10} />;
  return <FieldText value={vnic.data?.[field] || NODATA} />;
}

async function gatherNetworkDetails(
  client: ComputeClient,
  instance: Instance,
  { region, createClient }: CallContext,
): Promise<Vnic | null> {
  const { items } = await client.listVnicAttachments({
    compartmentId: instance.compartmentId,
    instanceId: instance.id,
    retryConfiguration: retryPageRequest(),
  });
  const network = createClient(kyrSdkIndex.core.VirtualNetworkClient, region);
  const read = async ({ vnicId, instanceId }: VnicAttachment): Promise<Vnic | undefined> => {
    if (!vnicId || instanceId !== instance.id) return undefined;
    try {
      return (await network.client.getVnic({ vnicId, retryConfiguration: retryPageRequest() })).vnic;
    } catch (error) {
      reportFailure(Metrics.COMPUTE_NETWORK_DETAILS_ERROR, error, network.endpoint);
      return undefined;
    }
  };
  const vnics = await Promise.all(requireList<VnicAttachment>(items).map(read));
  return vnics.find((vnic) => vnic?.isPrimary) ?? null;
}
