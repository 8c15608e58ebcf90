import { defineClient, defineWaiter, type OperationRows } from '../common/define';
import { models } from './models';

const kmsCryptoRows = {
  decrypt: { at: 'POST /20180608/decrypt', sends: 'hxr-request-id', takes: 'DecryptDataDetails', gives: 'DecryptedData', reads: 'hxr-request-id' },
  encrypt: { at: 'POST /20180608/encrypt', sends: 'hxr-request-id', takes: 'EncryptDataDetails', gives: 'EncryptedData', reads: 'hxr-request-id' },
  exportKey: { at: 'POST /20180608/exportKey', takes: 'ExportKeyDetails', gives: 'ExportedKeyData', reads: 'hxr-request-id' },
  generateDataEncryptionKey: { at: 'POST /20180608/generateDataEncryptionKey', sends: 'hxr-request-id', takes: 'GenerateKeyDetails', gives: 'GeneratedKey', reads: 'hxr-request-id' },
  sign: { at: 'POST /20180608/sign', sends: 'hxr-request-id', takes: 'SignDataDetails', gives: 'SignedData', reads: 'hxr-request-id' },
  verify: { at: 'POST /20180608/verify', sends: 'hxr-request-id', takes: 'VerifyDataDetails', gives: 'VerifiedData', reads: 'hxr-request-id' },
} as const satisfies OperationRows;
type KmsCryptoRows = typeof kmsCryptoRows;
export interface KmsCryptoOperations extends KmsCryptoRows {}
const kmsCryptoOperations: KmsCryptoOperations = kmsCryptoRows;

export const KmsCryptoClient = defineClient(kmsCryptoOperations, { name: 'KmsCryptoClient', host: 'keymanagement', version: '', models, regions: false });
export type KmsCryptoClient = InstanceType<typeof KmsCryptoClient>;
export const KmsCryptoApiKeys = {};

const kmsManagementRows = {
  backupKey: { at: 'POST /20180608/keys/{keyId}/actions/backup', sends: 'if-match hxr-request-id hxr-retry-token', takes: 'BackupKeyDetails', gives: 'Key', reads: 'etag hxr-request-id hxr-work-request-id' },
  cancelKeyDeletion: { at: 'POST /20180608/keys/{keyId}/actions/cancelDeletion', sends: 'if-match hxr-request-id hxr-retry-token', gives: 'Key' },
  cancelKeyVersionDeletion: { at: 'POST /20180608/keys/{keyId}/keyVersions/{keyVersionId}/actions/cancelDeletion', sends: 'if-match hxr-request-id hxr-retry-token', gives: 'KeyVersion' },
  changeKeyCompartment: { at: 'POST /20180608/keys/{keyId}/actions/changeCompartment', sends: 'if-match hxr-request-id hxr-retry-token', takes: 'ChangeKeyCompartmentDetails', reads: 'etag hxr-request-id' },
  createKey: { at: 'POST /20180608/keys', sends: 'hxr-request-id hxr-retry-token', takes: 'CreateKeyDetails', gives: 'Key' },
  createKeyVersion: { at: 'POST /20180608/keys/{keyId}/keyVersions', sends: 'hxr-request-id hxr-retry-token', gives: 'KeyVersion' },
  disableKey: { at: 'POST /20180608/keys/{keyId}/actions/disable', sends: 'if-match hxr-request-id hxr-retry-token', gives: 'Key' },
  enableKey: { at: 'POST /20180608/keys/{keyId}/actions/enable', sends: 'if-match hxr-request-id hxr-retry-token', gives: 'Key' },
  getKey: { at: 'GET /20180608/keys/{keyId}', sends: 'hxr-request-id', gives: 'Key' },
  getKeyVersion: { at: 'GET /20180608/keys/{keyId}/keyVersions/{keyVersionId}', sends: 'hxr-request-id', gives: 'KeyVersion' },
  getReplicationStatus: { at: 'GET /20180608/replicaOperations/{replicationId}/status', sends: 'hxr-request-id', gives: 'ReplicationStatusDetails' },
  getWrappingKey: { at: 'GET /20180608/wrappingKeys', sends: 'hxr-request-id', gives: 'WrappingKey' },
  importKey: { at: 'POST /20180608/keys/import', sends: 'hxr-request-id hxr-retry-token', takes: 'ImportKeyDetails', gives: 'Key' },
  importKeyVersion: { at: 'POST /20180608/keys/{keyId}/keyVersions/import', sends: 'hxr-request-id hxr-retry-token', takes: 'ImportKeyVersionDetails', gives: 'KeyVersion' },
  listKeyVersions: { at: 'GET /20180608/keys/{keyId}/keyVersions', query: 'limit page sortBy sortOrder', sends: 'hxr-request-id', gives: 'KeyVersionSummary[]' },
  listKeys: { at: 'GET /20180608/keys', query: 'compartmentId limit page sortBy sortOrder protectionMode algorithm length curveId', sends: 'hxr-request-id', gives: 'KeySummary[]' },
  restoreKeyFromFile: { at: 'POST /20180608/keys/actions/restoreFromFile', sends: 'content-length if-match content-md5 hxr-request-id hxr-retry-token', takes: 'restoreKeyFromFileDetails:raw', gives: 'Key', reads: 'etag hxr-content-md5 hxr-request-id hxr-work-request-id' },
  restoreKeyFromObjectStore: { at: 'POST /20180608/keys/actions/restoreFromObjectStore', sends: 'if-match hxr-request-id hxr-retry-token', takes: 'RestoreKeyFromObjectStoreDetails', gives: 'Key', reads: 'etag hxr-request-id hxr-work-request-id' },
  scheduleKeyDeletion: { at: 'POST /20180608/keys/{keyId}/actions/scheduleDeletion', sends: 'if-match hxr-request-id hxr-retry-token', takes: 'ScheduleKeyDeletionDetails', gives: 'Key' },
  scheduleKeyVersionDeletion: { at: 'POST /20180608/keys/{keyId}/keyVersions/{keyVersionId}/actions/scheduleDeletion', sends: 'if-match hxr-request-id hxr-retry-token', takes: 'ScheduleKeyVersionDeletionDetails', gives: 'KeyVersion' },
  updateKey: { at: 'PUT /20180608/keys/{keyId}', sends: 'if-match hxr-request-id', takes: 'UpdateKeyDetails', gives: 'Key' },
} as const satisfies OperationRows;
type KmsManagementRows = typeof kmsManagementRows;
export interface KmsManagementOperations extends KmsManagementRows {}
const kmsManagementOperations: KmsManagementOperations = kmsManagementRows;

export const KmsManagementWaiter = defineWaiter(kmsManagementOperations, {
  states: {
    getKey: 'DELETED',
    getKeyVersion: 'DELETED',
    getWrappingKey: 'DELETED',
  },
});

export const KmsManagementClient = defineClient(kmsManagementOperations, { name: 'KmsManagementClient', host: 'keymanagement', version: '', models, regions: false, waiter: KmsManagementWaiter });
export type KmsManagementClient = InstanceType<typeof KmsManagementClient>;
export const KmsManagementApiKeys = {};

const kmsVaultRows = {
  backupVault: { at: 'POST /20180608/vaults/{vaultId}/actions/backup', sends: 'if-match hxr-request-id hxr-retry-token', takes: 'BackupVaultDetails', gives: 'Vault', reads: 'etag hxr-request-id hxr-work-request-id' },
  cancelVaultDeletion: { at: 'POST /20180608/vaults/{vaultId}/actions/cancelDeletion', sends: 'if-match hxr-request-id hxr-retry-token', gives: 'Vault' },
  changeVaultCompartment: { at: 'POST /20180608/vaults/{vaultId}/actions/changeCompartment', sends: 'if-match hxr-request-id hxr-retry-token', takes: 'ChangeVaultCompartmentDetails', reads: 'etag hxr-request-id' },
  createVault: { at: 'POST /20180608/vaults', sends: 'hxr-request-id hxr-retry-token', takes: 'CreateVaultDetails', gives: 'Vault' },
  createVaultReplica: { at: 'POST /20180608/vaults/{vaultId}/actions/createReplica', sends: 'if-match hxr-request-id hxr-retry-token', takes: 'CreateVaultReplicaDetails', reads: 'hxr-request-id hxr-work-request-id' },
  deleteVaultReplica: { at: 'POST /20180608/vaults/{vaultId}/actions/deleteReplica', sends: 'if-match hxr-request-id hxr-retry-token', takes: 'DeleteVaultReplicaDetails', reads: 'hxr-request-id hxr-work-request-id' },
  getVault: { at: 'GET /20180608/vaults/{vaultId}', sends: 'hxr-request-id', gives: 'Vault' },
  getVaultUsage: { at: 'GET /20180608/vaults/{vaultId}/usage', sends: 'hxr-request-id', gives: 'VaultUsage', reads: 'hxr-request-id' },
  listVaultReplicas: { at: 'GET /20180608/vaults/{vaultId}/actions/listReplicas', query: 'limit page sortBy sortOrder', sends: 'if-match hxr-request-id hxr-retry-token', gives: 'VaultReplicaSummary[]', reads: 'etag hxr-next-page hxr-request-id' },
  listVaults: { at: 'GET /20180608/vaults', query: 'compartmentId limit page sortBy sortOrder', sends: 'hxr-request-id', gives: 'VaultSummary[]' },
  restoreVaultFromFile: { at: 'POST /20180608/vaults/actions/restoreFromFile', query: 'compartmentId', sends: 'content-length if-match content-md5 hxr-request-id hxr-retry-token', takes: 'restoreVaultFromFileDetails:raw', gives: 'Vault', reads: 'etag hxr-content-md5 hxr-request-id hxr-work-request-id' },
  restoreVaultFromObjectStore: { at: 'POST /20180608/vaults/actions/restoreFromObjectStore', query: 'compartmentId', sends: 'if-match hxr-request-id hxr-retry-token', takes: 'RestoreVaultFromObjectStoreDetails', gives: 'Vault', reads: 'etag hxr-request-id hxr-work-request-id' },
  scheduleVaultDeletion: { at: 'POST /20180608/vaults/{vaultId}/actions/scheduleDeletion', sends: 'if-match hxr-request-id hxr-retry-token', takes: 'ScheduleVaultDeletionDetails', gives: 'Vault' },
  updateVault: { at: 'PUT /20180608/vaults/{vaultId}', sends: 'if-match hxr-request-id', takes: 'UpdateVaultDetails', gives: 'Vault' },
} as const satisfies OperationRows;
type KmsVaultRows = typeof kmsVaultRows;
export interface KmsVaultOperations extends KmsVaultRows {}
const kmsVaultOperations: KmsVaultOperations = kmsVaultRows;

export const KmsVaultWaiter = defineWaiter(kmsVaultOperations, { states: { getVault: 'DELETED' } });
export const KmsVaultClient = defineClient(kmsVaultOperations, { name: 'KmsVaultClient', host: 'keymanagement', version: '', models, waiter: KmsVaultWaiter });
export type KmsVaultClient = InstanceType<typeof KmsVaultClient>;
export const KmsVaultApiKeys = {};
