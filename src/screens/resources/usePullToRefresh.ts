import { useState } from 'react';

/** The props of a `RefreshControl` that spins until `refresh` has ended. `refresh` must not reject. */
export function usePullToRefresh(refresh: () => Promise<unknown>) {
  const [pulls, setPulls] = useState(0);
  return {
    refreshing: pulls > 0,
    async onRefresh() {
      setPulls((count) => count + 1);
      await refresh();
      setPulls((count) => count - 1);
    },
  };
}
