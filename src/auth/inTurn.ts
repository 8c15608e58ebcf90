/** Does what it is given one after the other, each when the one before has ended, well or badly. */
export function oneAfterTheOther() {
  let last: Promise<unknown> = Promise.resolve();
  return <Result>(work: () => Promise<Result>): Promise<Result> => {
    const result = last.then(() => work());
    last = result.catch(() => {});
    return result;
  };
}
