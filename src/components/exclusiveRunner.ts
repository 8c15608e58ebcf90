/** Ignores further presses until the first one's action has finished, so that two actions can't race. */
export function createExclusiveRunner() {
  let isBusy = false;
  return async (action: () => unknown) => {
    if (isBusy) return;
    isBusy = true;
    try {
      await action();
    } finally {
      isBusy = false;
    }
  };
}
