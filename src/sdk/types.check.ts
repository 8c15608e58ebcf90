/** Type tests, run by `tsc` only: an unused `ts-expect-error` directive fails the type check. */

import { kyrSdkIndex } from '.';
import type { HttpClient } from './common';
import { defineWaiter } from './common/define';

declare const httpClient: HttpClient;

export async function requests(): Promise<void> {
  const storage = new kyrSdkIndex.objectstorage.ObjectStorageClient({ httpClient });
  const { Fields } = kyrSdkIndex.objectstorage.requests.GetBucketRequest;
  await storage.getBucket({ namespaceName: 'n', bucketName: 'b', fields: [Fields.ApproximateCount] });
  // @ts-expect-error a path value is missing
  await storage.getBucket({ namespaceName: 'n' });
  // @ts-expect-error a field that the row does not name
  await storage.getBucket({ namespaceName: 'n', bucketName: 'b', bucket: 'b' });
  // @ts-expect-error no such operation
  await storage.getBuckets({});

  const vaults = new kyrSdkIndex.keymanagement.KmsVaultClient({ httpClient });
  await vaults.restoreVaultFromFile({ restoreVaultFromFileDetails: new Uint8Array(2), contentLength: 2 });

  const identity = new kyrSdkIndex.identity.IdentityClient({ httpClient });
  await identity.uploadApiKey({ userId: 'u', createApiKeyDetails: { key: 'k' } });
  // @ts-expect-error the body is missing
  await identity.uploadApiKey({ userId: 'u' });
}

export async function responses(): Promise<unknown> {
  const client = new kyrSdkIndex.identity.IdentityClient({ httpClient });
  client.regionId = undefined;
  const { items, hxrNextPage } = await client.listCompartments({ limit: 500 });
  const token: string | undefined = hxrNextPage;
  // @ts-expect-error a header that the row does not read
  const { etag } = await client.listCompartments({});
  for (const page = client.listAllCompartmentsResponses({}); ; )
    return [(await page.next()).value, items.length, token, etag];
}

export function members(): unknown[] {
  const { Compartment } = kyrSdkIndex.identity.models;
  const active: 'ACTIVE' = Compartment.LifecycleState.Active;
  // @ts-expect-error no such state
  const gone = Compartment.LifecycleState.Gone;
  // @ts-expect-error not a list
  const pager = new kyrSdkIndex.identity.IdentityClient({}).listAllApiKeys;
  const stage: 'WAIT' = kyrSdkIndex.devops.models.WaitStage.buildPipelineStageType;
  // @ts-expect-error a base has no discriminator value
  const base = kyrSdkIndex.devops.models.BuildPipelineStage.buildPipelineStageType;
  return [active, gone, pager, stage, base];
}

export function waiters(): unknown[] {
  const rows = { getDisk: { at: 'GET /disks/{diskId}', gives: 'Disk' } } as const;
  const waiter = new (defineWaiter(rows, { states: { getDisk: 'GONE' } }))({});
  // @ts-expect-error the request must be that of `getDisk`
  return [waiter.forDisk({ diskId: 'd' }, 'READY'), waiter.forDisk({ volumeId: 'v' })];
}
