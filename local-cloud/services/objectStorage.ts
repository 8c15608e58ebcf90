/*
 * Serves the namespace, the buckets and their objects from the inventory that belongs to the
 * request. Handlers for a single bucket start with `findBucket`, which checks the namespace and
 * then searches the region by name. Deletions change the inventory's own data, so later listings
 * and counts reflect them.
 */
import { ObjectStorageClient } from 'src/sdk/objectstorage';
import type { Cloud, CloudRequest, Handler } from '../cloud';
import { paged } from '../paged';
import { inventoryOf, requestedList } from '../resources/handlers';
import { type BucketContents, nameOf, type Resource, storedBytes } from '../resources/kinds';
import { errorResponse, notFound } from '../response';
import { sdkService } from '../sdkService';

/**
 * Use this instead of `inventoryOf` where the path contains a namespace; a namespace other than
 * the inventory's own ends in a 404.
 */
function inventoryInNamespace(request: CloudRequest, cloud: Cloud) {
  const inventory = inventoryOf(request, cloud);
  if (request.params.namespaceName !== inventory.namespace) throw notFound();
  return inventory;
}

/** A bucket's name is unique within a region, whatever its compartment. */
function findBucket(request: CloudRequest, cloud: Cloud): Resource {
  const { region, bucketName } = request.params;
  const bucket = inventoryInNamespace(request, cloud)
    .inRegion(region)
    .find((resource) => resource.kind === 'ObjectStorage' && nameOf(resource) === bucketName);
  // A wrong namespace has already thrown the general 404, so this code says that the region has no
  // bucket of that name.
  if (!bucket) throw errorResponse(404, 'BucketNotFound');
  return bucket;
}

/** Lists as many entries as the bucket's count says; the app only counts them. */
const listCounted =
  (what: Exclude<keyof BucketContents, 'objects' | 'lateCount'>): Handler =>
  (request, cloud) =>
    Array.from({ length: findBucket(request, cloud).contents[what] }, (_, index) => ({
      id: `${what}-${index + 1}`,
    }));

export const objectStorage = sdkService(ObjectStorageClient, {
  getNamespace: (request, cloud) => inventoryOf(request, cloud).namespace,
  listBuckets: (request, cloud) => {
    // Getting the page size through this helper also turns a foreign namespace away before
    // anything is listed.
    const { pageSize } = inventoryInNamespace(request, cloud);
    return paged(requestedList('ObjectStorage', request, cloud), request, pageSize, ({ record }) => {
      const { name, namespace, etag, compartmentId, timeCreated } = record;
      return { name, namespace, etag, compartmentId, timeCreated };
    });
  },
  getBucket: (request, cloud) => {
    const { record, contents } = findBucket(request, cloud);
    // The parameter can be repeated, once for each wanted field; a figure that was not asked for
    // is null. A `lateCount`, even 0, takes precedence over the real number of objects, so the
    // count can differ from what the listing shows.
    const fields = request.url.searchParams.getAll('fields');
    return {
      ...record,
      approximateCount: fields.includes('approximateCount')
        ? (contents.lateCount ?? contents.objects.length)
        : null,
      approximateSize: fields.includes('approximateSize') ? storedBytes(contents) : null,
    };
  },
  listObjects: (request, cloud) => {
    const { objects } = findBucket(request, cloud).contents;
    const { objectPageSize } = inventoryOf(request, cloud);
    // `nextStartWith` names the first object left out: with a page size of 2 and the objects a, b
    // and c, the answer is a and b with c as the next start. If all objects fit, the index is past
    // the end and the field is undefined.
    return { objects: objects.slice(0, objectPageSize), nextStartWith: objects[objectPageSize]?.name };
  },
  deleteObject: (request, cloud) => {
    const { contents } = findBucket(request, cloud);
    const remaining = contents.objects.filter(({ name }) => name !== request.params.objectName);
    // An unchanged length means that no object had the name. The check comes before the
    // assignment, which replaces the array in the bucket's own contents.
    if (remaining.length === contents.objects.length) throw errorResponse(404, 'ObjectNotFound');
    contents.objects = remaining;
  },
  deleteBucket: (request, cloud) => {
    const bucket = findBucket(request, cloud);
    // The objects have to be deleted first. Uploads, preauthenticated requests and replication
    // policies do not prevent the deletion.
    if (bucket.contents.objects.length) throw errorResponse(409, 'BucketNotEmpty');
    inventoryOf(request, cloud).remove(bucket);
  },
  listPreauthenticatedRequests: listCounted('preauthenticatedRequests'),
  listMultipartUploads: listCounted('multipartUploads'),
  listReplicationPolicies: listCounted('replicationPolicies'),
});
