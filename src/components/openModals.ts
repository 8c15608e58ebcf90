let count = 0;

/** A toast that a modal covers isn't read. */
export const isModalOpen = () => count > 0;

/** Returns the function to call when the modal closes. */
export function countOpenModal(): () => void {
  count += 1;
  return () => {
    count -= 1;
  };
}
