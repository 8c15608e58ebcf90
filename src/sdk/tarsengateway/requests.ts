import { defineRequests, type RequestRows } from '../common/define';

const rows = {
  ListInvoicesRequest: { Type: 'HARDWARE SUBSCRIPTION SUPPORT LICENSE EDUCATION CONSULTING SERVICE USAGE', Status: 'OPEN PAST_DUE PAYMENT_SUBMITTED CLOSED', SortBy: 'INVOICE_NO REF_NO STATUS TYPE INVOICE_DATE DUE_DATE PAYM_REF TOTAL_AMOUNT BALANCE_DUE', SortOrder: 'ASC DESC' },
  ListSubscriptionsRequest: { SortBy: 'INVOICE_NO REF_NO STATUS TYPE INVOICE_DATE DUE_DATE PAYM_REF TOTAL_AMOUNT BALANCE_DUE', SortOrder: 'ASC DESC' },
} as const satisfies RequestRows;
type Rows = typeof rows;
export interface TarsenGatewayRequests extends Rows {}

export const requests = defineRequests<TarsenGatewayRequests>(rows);
