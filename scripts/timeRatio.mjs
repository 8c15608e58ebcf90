/**
 * The time of `first` divided by the time of `second`. They run alternately, and the 2nd percentiles are
 * compared, because the fastest rounds are the least affected by other load on the machine.
 */
export async function timeRatio(rounds, first, second) {
  const times = [[], []];
  for (let round = 0; round < rounds; round++) {
    for (const [index, step] of [first, second].entries()) {
      const start = performance.now();
      await step();
      times[index].push(performance.now() - start);
    }
  }
  const [a, b] = times.map((values) => values.sort((x, y) => x - y)[Math.floor(rounds / 50)]);
  return a / b;
}
