import { useQuery } from '@tanstack/react-query';
import { useEffect } from 'react';
import { fetchTokenDetails } from 'src/auth';
import type { TokenClaims } from 'src/foundation/types';

async function readClaims(): Promise<TokenClaims> {
  try {
    return (await fetchTokenDetails()) ?? {};
  } catch (error) {
    console.error('The signed-in user could not be read.', error);
    return {};
  }
}

/** The signed-in user's token claims: undefined while loading, empty if they can't be read. */
export function useClaims(refetchOn?: unknown): TokenClaims | undefined {
  const { data, refetch } = useQuery({ queryKey: ['claims'], queryFn: readClaims });
  useEffect(() => {
    if (refetchOn) refetch();
  }, [refetchOn, refetch]);
  return data;
}
