/**
 * How much longer the first step takes than the second. They are taken in turn, and the quickest of each
 * are compared: those are the rounds in which a busy machine did nothing else.
 */
export async function ratio(rounds, first, second) {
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
