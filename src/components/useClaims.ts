import { useEffect, useState } from 'react';
import { fetchTokenDetails } from 'src/auth';
import type { TokenClaims } from 'src/foundation/types';

/** What is known of the signed-in user; nothing until it is read. */
export function useClaims(): TokenClaims | undefined {
  const [claims, setClaims] = useState<TokenClaims>();
  useEffect(() => {
    let here = true;
    fetchTokenDetails().then(
      (found) => here && setClaims(found),
      (error) => console.error('It could not be told who is signed in.', error),
    );
    return () => {
      here = false;
    };
  }, []);
  return claims;
}
