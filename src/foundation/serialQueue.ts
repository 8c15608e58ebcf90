/** Runs async tasks one at a time, each after the previous one has resolved or rejected. */
export function createSerialQueue() {
  let last: Promise<unknown> = Promise.resolve();
  return <Result>(work: () => Promise<Result>): Promise<Result> => {
    const result = last.then(() => work());
    last = result.catch(() => {});
    return result;
  };
}
