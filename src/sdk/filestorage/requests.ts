import { defineRequests, type RequestRows } from '../common/define';

const states = { LifecycleState: 'CREATING ACTIVE DELETING DELETED FAILED' } as const;

const rows = {
  ListExportSetsRequest: { ...states, SortBy: 'TIMECREATED DISPLAYNAME', SortOrder: 'ASC DESC' },
  ListExportsRequest: { ...states, SortBy: 'TIMECREATED PATH', SortOrder: 'ASC DESC' },
  ListFileSystemsRequest: { ...states, SortBy: 'TIMECREATED DISPLAYNAME', SortOrder: 'ASC DESC' },
  ListMountTargetsRequest: { ...states, SortBy: 'TIMECREATED DISPLAYNAME', SortOrder: 'ASC DESC' },
  ListSnapshotsRequest: { ...states, SortOrder: 'ASC DESC' },
} as const satisfies RequestRows;
type Rows = typeof rows;
export interface FileStorageRequests extends Rows {}

export const requests = defineRequests<FileStorageRequests>(rows);
