let count = 0;
let closedAt = Number.NEGATIVE_INFINITY;

/** For how long no modal has covered the screen. A toast that a modal covers isn't read. */
export const uncoveredFor = () => (count > 0 ? 0 : performance.now() - closedAt);

/** Returns the function to call when the modal closes. */
export function countOpenModal(): () => void {
  count += 1;
  return () => {
    count -= 1;
    closedAt = performance.now();
  };
}
