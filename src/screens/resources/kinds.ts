import { type ClientSource, type Page, requireList } from 'src/data';
import { isFlagOn, rejectOnTimeout, retryRequestUpdate } from 'src/foundation/appUtils';
import { RESOURCEDETAILSROUTES, RESOURCELISTROUTES } from 'src/foundation/constants';
import type { PlainTextKey } from 'src/foundation/i18n';
import {
  type ResourceDetailsParams,
  type ResourceDetailsRoute,
  type ResourceListRoute,
  resourceListRoutes,
} from 'src/foundation/routes';
import type { FeatureFlagsDocument } from 'src/foundation/types';
import { kyrSdkIndex } from 'src/sdk';
import type { BlockstorageClient, ComputeClient } from 'src/sdk/core';
import type { DatabaseClient } from 'src/sdk/database';
import type { LoadBalancerClient } from 'src/sdk/loadbalancer';
import type { ObjectStorageClient } from 'src/sdk/objectstorage';
import { APITimingMetrics, Metrics, PageVisitMetrics } from 'src/telemetry';
import { type ActionList, resourceActionsMapping } from './actions/actionTable';
import * as buckets from './buckets';
import * as fields from './details/fields';
import { type GraphSet, graphSets } from './graphs/graphSets';
import { type ListRequest, type Row, resourceRow } from './list/rows';
import {
  type Bucket,
  type Instance,
  type LoadBalancer,
  type Resource,
  ResourceType,
  requireResource,
  type VantorDatabase,
  type Volume,
} from './records';
import { ResourceStatus } from './status';

interface ScreenMetrics {
  /** From opening the screen to its content. */
  page: string;
  visit: string;
  /** The service call. */
  timing: string;
  warnIfSlow?: boolean;
  error: string;
}

/** Everything in which the resource kinds differ. One list screen and one details screen serve them all. */
export interface ResourceKind<
  Client = unknown,
  Item extends Resource = Resource,
  Api extends string = string,
  ActionRequest = object,
> {
  type: ResourceType;
  /** A function, so that only the SDK package of the kind on display is evaluated. */
  client(): ClientSource<Client>;

  list: {
    route: ResourceListRoute;
    analyticsName: string;
    infoText: PlainTextKey;
    /** The section header says that the rows come from all availability domains. */
    spansAvailabilityDomains?: boolean;
    /** When the user returns, an older list is loaded again. The default is an hour. */
    maxAgeMs?: number;
    metrics: ScreenMetrics;
    load(client: Client, request: ListRequest, firstRow?: Row): Promise<Page<Row>>;
  };

  search: {
    /** The `resourceType` of the hits that belong to this list. */
    type: string;
    /** For hits that don't carry all that a row needs. */
    toRows?(client: Client, hits: (Resource & { id: string })[], firstRow?: Row): Promise<Row[]>;
  };

  details: {
    route: ResourceDetailsRoute;
    errorText: PlainTextKey;
    metrics: ScreenMetrics;
    load(client: Client, params: ResourceDetailsParams): Promise<Item>;
    /** False for a kind that never shows the free-tier badge. */
    hasFreeTier?: boolean;
    /** What the status card shows in place of the lifecycle state. */
    status?(resource: Item): { state?: string; text?: string };
    sections(resource: Item, context: fields.FieldContext): fields.Section[];
    graphs: GraphSet;
    /** For kinds that vanish when deleted instead of staying "TERMINATED": the notice that leads back to the list. */
    deletedNotice?: 'loadbalancer' | 'objectstorage';
  };

  actions: {
    list: ActionList<Api>;
    requestParam(resource: Item): ActionRequest;
    /** Whether the screen has an action row at all. */
    isOffered?(flags: FeatureFlagsDocument): boolean;
    /** A condition besides the lifecycle state. */
    isAllowed?(resource: Item): boolean;
    /** The record in the responses of Start, Stop and Restart, whose state is shown next. */
    responseField?: string;
    /** The state shown once a Delete is accepted. Absent when the resource is gone at once. */
    stateAfterDelete?: string;
    /** For a resource that holds others. */
    contents?: {
      /** For the confirmation. */
      count(client: Client, resource: Item): Promise<buckets.BucketCounts>;
      /** Calls `deleteResource`, and deletes the contents if they are in its way. */
      deleteWith<Result>(
        client: Client,
        resource: Item,
        deleteResource: () => Promise<Result>,
      ): Promise<Result>;
    };
  };
}

/** A row of the table. `Api` names the client's methods for its actions; `requestParam` must suit them all. */
type Kind<Client, Item extends Resource, Api extends keyof Client & string> = ResourceKind<
  Client,
  Item,
  Api,
  Client[Api] extends (request: infer Request) => unknown ? Request : never
>;

const sortBy = 'DISPLAYNAME';
const once = () => ({ retryConfiguration: retryRequestUpdate() });

const toRows = (response: Page<unknown>): Page<Row> => ({
  ...response,
  items: requireList(response.items).map((item) => resourceRow(requireResource<Instance>(item, 'id'))),
});

const instances: Kind<ComputeClient, Instance, 'instanceAction' | 'terminateInstance'> = {
  type: ResourceType.Compute,
  client: () => kyrSdkIndex.core.ComputeClient,
  list: {
    route: resourceListRoutes.instances,
    analyticsName: RESOURCELISTROUTES.ComputeList,
    infoText: 'InfoText.computeInstances',
    spansAvailabilityDomains: true,
    metrics: {
      page: Metrics.COMPUTE_LIST,
      visit: PageVisitMetrics.INSTANCE_LIST,
      timing: APITimingMetrics.INSTANCE_LIST,
      warnIfSlow: true,
      error: Metrics.COMPUTE_LIST_ERROR,
    },
    load: async (client, request) => toRows(await client.listInstances({ ...request, sortBy })),
  },
  search: { type: 'Instance' },
  details: {
    route: RESOURCEDETAILSROUTES.ComputeDetails,
    errorText: 'ErrorMessages.computeError',
    metrics: {
      page: Metrics.COMPUTE_DETAILS,
      visit: PageVisitMetrics.INSTANCE_DETAILS,
      timing: APITimingMetrics.INSTANCE_DETAILS,
      error: Metrics.COMPUTE_DETAILS_ERROR,
    },
    async load(client, { id }) {
      const { instance } = await rejectOnTimeout(client.getInstance({ instanceId: id, ...once() }));
      return requireResource<Instance>(instance, 'id');
    },
    sections: fields.instanceSections,
    graphs: graphSets.Compute,
  },
  actions: {
    list: resourceActionsMapping.Compute,
    requestParam: ({ id }) => ({ instanceId: id }),
    responseField: 'instance',
    stateAfterDelete: ResourceStatus.TERMINATING,
  },
};

const blockVolumes: Kind<BlockstorageClient, Volume, 'deleteVolume'> = {
  type: ResourceType.BlockVolume,
  client: () => kyrSdkIndex.core.BlockstorageClient,
  list: {
    route: resourceListRoutes.blockVolumes,
    analyticsName: RESOURCELISTROUTES.BlockStorageList,
    infoText: 'InfoText.blockVolumes',
    spansAvailabilityDomains: true,
    metrics: {
      page: Metrics.BLOCKSTORAGE_LIST,
      visit: PageVisitMetrics.BLOCKSTORAGE_LIST,
      timing: APITimingMetrics.BLOCKSTORAGE_LIST,
      error: Metrics.BLOCKSTORAGE_LIST_ERROR,
    },
    load: async (client, request) => toRows(await client.listVolumes({ ...request, sortBy })),
  },
  search: { type: 'Volume' },
  details: {
    route: RESOURCEDETAILSROUTES.BlockStorageDetails,
    errorText: 'ErrorMessages.blockStorageError',
    metrics: {
      page: Metrics.BLOCKSTORAGE_DETAILS,
      visit: PageVisitMetrics.BLOCKSTORAGE_DETAILS,
      timing: APITimingMetrics.BLOCKSTORAGE_DETAILS,
      error: Metrics.BLOCKSTORAGE_DETAILS_ERROR,
    },
    async load(client, { id }) {
      const { volume } = await rejectOnTimeout(client.getVolume({ volumeId: id, ...once() }));
      return requireResource<Volume>(volume, 'id');
    },
    sections: fields.volumeSections,
    graphs: graphSets.BlockStorage,
  },
  actions: {
    list: resourceActionsMapping.BlockStorage,
    requestParam: ({ id }) => ({ volumeId: id }),
    // Only null says that the volume is in no group; an absent field says nothing.
    isAllowed: ({ volumeGroupId }) => volumeGroupId === null,
    stateAfterDelete: ResourceStatus.DELETING,
  },
};

const loadBalancers: Kind<LoadBalancerClient, LoadBalancer, 'deleteLoadBalancer'> = {
  type: ResourceType.LoadBalancer,
  client: () => kyrSdkIndex.loadbalancer.LoadBalancerClient,
  list: {
    route: resourceListRoutes.loadBalancers,
    analyticsName: RESOURCELISTROUTES.LoadBalancerList,
    infoText: 'InfoText.loadBalancer',
    metrics: {
      page: Metrics.LOADBALANCER_LIST,
      visit: PageVisitMetrics.LOADBALANCER_LIST,
      timing: APITimingMetrics.LOADBALANCER_LIST,
      error: Metrics.LOADBALANCER_LIST_ERROR,
    },
    load: async (client, request) => toRows(await client.listLoadBalancers({ ...request, sortBy })),
  },
  search: { type: 'LoadBalancer' },
  details: {
    route: RESOURCEDETAILSROUTES.LoadBalancerDetails,
    errorText: 'ErrorMessages.loadBalancerError',
    metrics: {
      page: Metrics.LOADBALANCER_DETAILS,
      visit: PageVisitMetrics.LOADBALANCER_DETAILS,
      timing: APITimingMetrics.LOADBALANCER_DETAILS,
      error: Metrics.LOADBALANCER_DETAILS_ERROR,
    },
    async load(client, { id }) {
      const { loadBalancer } = await rejectOnTimeout(
        client.getLoadBalancer({ loadBalancerId: id, ...once() }),
      );
      return requireResource<LoadBalancer>(loadBalancer, 'id');
    },
    sections: fields.loadBalancerSections,
    graphs: graphSets.LoadBalancer,
    deletedNotice: 'loadbalancer',
  },
  actions: {
    list: resourceActionsMapping.LoadBalancer,
    requestParam: ({ id }) => ({ loadBalancerId: id }),
    isOffered: (flags) => isFlagOn(flags.handleDeletionWithHeaders),
    stateAfterDelete: ResourceStatus.DELETING,
  },
};

const objectStorage: Kind<ObjectStorageClient, Bucket, 'deleteBucket'> = {
  type: ResourceType.ObjectStorage,
  client: () => kyrSdkIndex.objectstorage.ObjectStorageClient,
  list: {
    route: resourceListRoutes.objectStorage,
    analyticsName: RESOURCELISTROUTES.ObjectStorageList,
    infoText: 'InfoText.objectStorage',
    maxAgeMs: 0,
    metrics: {
      page: Metrics.OBJECTSTORAGE_LIST,
      visit: PageVisitMetrics.OBJECTSTORAGE_LIST,
      timing: APITimingMetrics.OBJECTSTORAGE_LIST,
      error: Metrics.OBJECTSTORAGE_LIST_ERROR,
    },
    load: buckets.listBuckets,
  },
  search: { type: 'Bucket', toRows: buckets.getNamespaceData },
  details: {
    route: RESOURCEDETAILSROUTES.ObjectStorageDetails,
    errorText: 'ErrorMessages.objectStorageError',
    metrics: {
      page: Metrics.OBJECTSTORAGE_DETAILS,
      visit: PageVisitMetrics.OBJECTSTORAGE_DETAILS,
      timing: APITimingMetrics.OBJECTSTORAGE_DETAILS,
      error: Metrics.OBJECTSTORAGE_DETAILS_ERROR,
    },
    load: buckets.getBucket,
    hasFreeTier: false,
    status: ({ publicAccessType }) => ({
      state: publicAccessType,
      text: buckets.accessLabel(publicAccessType),
    }),
    sections: fields.bucketSections,
    graphs: graphSets.ObjectStorage,
    deletedNotice: 'objectstorage',
  },
  actions: {
    list: resourceActionsMapping.ObjectStorage,
    requestParam: buckets.bucketParams,
    contents: { count: buckets.getObjectStorageModalValues, deleteWith: buckets.deleteWithObjects },
  },
};

function databases(
  type: 'VDW' | 'VTP',
  dbWorkload: 'DW' | 'OLTP',
  texts: { route: ResourceListRoute; info: PlainTextKey; error: PlainTextKey },
): Kind<DatabaseClient, VantorDatabase, `${'start' | 'stop' | 'restart' | 'delete'}VantorDatabase`> {
  const metricsOf = (screen: 'LIST' | 'DETAILS') => ({
    page: Metrics[`${type}_${screen}`],
    visit: PageVisitMetrics[`${type}_${screen}`],
    timing: APITimingMetrics[`${type}_${screen}`],
    error: Metrics[`${type}_${screen}_ERROR`],
  });
  return {
    type,
    client: () => kyrSdkIndex.database.DatabaseClient,
    list: {
      route: texts.route,
      analyticsName: RESOURCELISTROUTES[`${type}List`],
      infoText: texts.info,
      metrics: metricsOf('LIST'),
      load: async (client, request) =>
        toRows(await client.listVantorDatabases({ ...request, dbWorkload, sortBy })),
    },
    // The search service doesn't tell the workloads apart.
    search: { type: 'VantorDatabase' },
    details: {
      route: RESOURCEDETAILSROUTES[`${type}Details`],
      errorText: texts.error,
      metrics: metricsOf('DETAILS'),
      async load(client, { id }) {
        const { vantorDatabase } = await rejectOnTimeout(
          client.getVantorDatabase({ vantorDatabaseId: id, ...once() }),
        );
        return requireResource<VantorDatabase>(vantorDatabase, 'id');
      },
      sections: fields.databaseSections,
      graphs: graphSets.VantorDatabase,
    },
    actions: {
      list: resourceActionsMapping.Database,
      requestParam: ({ id }) => ({ vantorDatabaseId: id }),
      responseField: 'vantorDatabase',
      stateAfterDelete: ResourceStatus.TERMINATING,
    },
  };
}

export const resourceKinds: Record<ResourceType, ResourceKind> = {
  Compute: instances,
  BlockVolume: blockVolumes,
  LoadBalancer: loadBalancers,
  ObjectStorage: objectStorage,
  VDW: databases(ResourceType.VDW, 'DW', {
    route: resourceListRoutes.vdw,
    info: 'InfoText.vdw',
    error: 'ErrorMessages.vdwError',
  }),
  VTP: databases(ResourceType.VTP, 'OLTP', {
    route: resourceListRoutes.vtp,
    info: 'InfoText.vtp',
    error: 'ErrorMessages.vtpError',
  }),
};
