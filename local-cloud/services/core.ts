/*
 * Serves compute instances, their network interfaces and block volumes from the shared inventory.
 * Most operations come ready-made from `operationsOn` and `list`; the handlers written here add a
 * check or reshape records before they delegate. An action names the states it may start from and
 * the states it then passes through, the last being where the resource settles.
 */
import { BlockstorageClient, ComputeClient, VirtualNetworkClient } from 'src/sdk/core';
import { paged } from '../paged';
import { type Action, inventoryOf, list, operationsOn, requestedList } from '../resources/handlers';
import { errorResponse, notFound } from '../response';
import { sdkService } from '../sdkService';

const instance = operationsOn('instanceId', 'Compute');

/**
 * RESET also accepts a stopped instance and ends in RUNNING, whereas START and STOP each accept a
 * single state.
 */
const instanceActions = new Map<string | null, Action>([
  ['START', { from: ['STOPPED'], through: ['STARTING', 'RUNNING'] }],
  ['STOP', { from: ['RUNNING'], through: ['STOPPING', 'STOPPED'] }],
  ['RESET', { from: ['RUNNING', 'STOPPED'], through: ['STOPPING', 'STARTING', 'RUNNING'] }],
]);

const compute = sdkService(ComputeClient, {
  listInstances: list('Compute'),
  getInstance: instance.get,
  instanceAction: (request, cloud) => {
    const action = instanceActions.get(request.url.searchParams.get('action'));
    // A missing `action` looks up null, which has no entry, and so is refused like an unknown one.
    if (!action) throw errorResponse(400, 'InvalidParameter', 'Unknown action');
    return instance.act(action)(request, cloud);
  },
  terminateInstance: instance.remove({
    from: ['RUNNING', 'STOPPED'],
    through: ['TERMINATING', 'TERMINATED'],
  }),
  listVnicAttachments: (request, cloud) => {
    const instanceId = request.url.searchParams.get('instanceId');
    // VNICs are stored inside their instances, so attachments are derived on each request. The id
    // `kyrid1.vnic.us-iad-1.worker` becomes `kyrid1.vnicattachment.us-iad-1.worker`.
    const attachments = requestedList('Compute', request, cloud)
      .filter(({ record }) => !instanceId || record.id === instanceId)
      .flatMap(({ record, vnics }) =>
        vnics.map(({ id }) => ({
          id: id.replace('vnic', 'vnicattachment'),
          vnicId: id,
          instanceId: record.id,
          compartmentId: record.compartmentId,
          lifecycleState: 'ATTACHED',
        })),
      );
    // Paging comes after flattening, so the page size counts attachments and not instances.
    return paged(attachments, request, inventoryOf(request, cloud).pageSize);
  },
});

const network = sdkService(VirtualNetworkClient, {
  getVnic: (request, cloud) => {
    const { region, vnicId } = request.params;
    const vnic = inventoryOf(request, cloud)
      .inRegion(region)
      .flatMap(({ vnics }) => vnics)
      .find(({ id }) => id === vnicId);
    return vnic ?? notFound();
  },
});

const volume = operationsOn('volumeId', 'BlockVolume');
const terminateVolume = volume.remove({
  from: ['AVAILABLE', 'FAULTY'],
  through: ['TERMINATING', 'TERMINATED'],
});

const blockStorage = sdkService(BlockstorageClient, {
  listVolumes: list('BlockVolume'),
  getVolume: volume.get,
  deleteVolume: (request, cloud) => {
    // Checked before the removal begins, so a refused volume keeps its state. The seeded
    // `orders-journal` is such a volume.
    if (volume.find(request, cloud).record.volumeGroupId) {
      throw errorResponse(409, 'Conflict', 'The volume belongs to a volume group');
    }
    return terminateVolume(request, cloud);
  },
});

export const core = [compute, network, blockStorage];
