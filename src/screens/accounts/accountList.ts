import { AuthAccountType, isRecordOf } from 'src/auth';
import type { AccountRecord, TokenClaims } from 'src/foundation/types';
import { userIdOf } from 'src/foundation/userInfo';

export interface AccountListEntry {
  /** For federated users the identity provider, "/" and the user's own name. */
  name?: string;
  tenancyName?: string;
  /** The identity domain, for users who have one. */
  domain?: string;
  isActiveAccount: boolean;
  userKyrid: string;
  context: 'API' | 'Pelm';
}

/** One row per user, in stored order, with the signed-in account first. */
export function accountList(records: readonly AccountRecord[], signedIn?: TokenClaims): AccountListEntry[] {
  const isActive = isRecordOf(signedIn);
  const entries = new Map<string, AccountListEntry>();
  for (const record of records) {
    const { token, authAccountType = AuthAccountType.API } = record;
    const userKyrid = userIdOf(token);
    if (entries.has(userKyrid)) continue;
    entries.set(userKyrid, {
      name: token.name,
      tenancyName: token.tenant_name,
      domain: token.domain_name,
      isActiveAccount: isActive(record),
      userKyrid,
      context: authAccountType,
    });
  }
  return [...entries.values()].sort((a, b) => Number(b.isActiveAccount) - Number(a.isActiveAccount));
}
