import { defineRequests, type RequestRows } from '../common/define';

const order = { SortOrder: 'ASC DESC' } as const;

const rows = {
  ListAssociationsRequest: { SortBy: 'NAME TIMECREATED', ...order, AssociationType: 'CERTIFICATE CERTIFICATE_AUTHORITY CA_BUNDLE' },
  ListCaBundlesRequest: { LifecycleState: 'CREATING ACTIVE UPDATING DELETING DELETED FAILED', SortBy: 'NAME TIMECREATED', ...order },
  ListCertificateAuthoritiesRequest: { LifecycleState: 'CREATING ACTIVE UPDATING DELETING DELETED SCHEDULING_DELETION PENDING_DELETION CANCELLING_DELETION FAILED', SortBy: 'NAME EXPIRATIONDATE TIMECREATED', ...order },
  ListCertificateAuthorityVersionsRequest: { SortBy: 'VERSION_NUMBER', ...order },
  ListCertificateVersionsRequest: { SortBy: 'VERSION_NUMBER', ...order },
  ListCertificatesRequest: { LifecycleState: 'CREATING ACTIVE UPDATING DELETING DELETED SCHEDULING_DELETION PENDING_DELETION CANCELLING_DELETION FAILED', SortBy: 'NAME EXPIRATIONDATE TIMECREATED', ...order },
} as const satisfies RequestRows;
type Rows = typeof rows;
export interface CertificatesManagementRequests extends Rows {}

export const requests = defineRequests<CertificatesManagementRequests>(rows);
