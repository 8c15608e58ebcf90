import { defineRequests, type RequestRows } from '../common/define';

const released = { SortBy: 'TIMERELEASED', SortOrder: 'ASC DESC' } as const;

const rows = {
  ListAcceptedAgreementsRequest: { SortBy: 'TIMEACCEPTED', SortOrder: 'ASC DESC' },
  ListListingsRequest: released,
  ListPackagesRequest: released,
  ListPublicationPackagesRequest: released,
  ListPublicationsRequest: released,
} as const satisfies RequestRows;
type Rows = typeof rows;
export interface MarketplaceRequests extends Rows {}

export const requests = defineRequests<MarketplaceRequests>(rows);
