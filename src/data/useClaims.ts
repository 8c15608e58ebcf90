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

/** The signed-in user's claims: absent until they are read, empty when they can't be. */
export function useClaims(rereadOn?: unknown): TokenClaims | undefined {
  const { data, refetch } = useQuery({ queryKey: ['claims'], queryFn: readClaims });
  useEffect(() => {
    if (rereadOn) refetch();
  }, [rereadOn, refetch]);
  return data;
}
