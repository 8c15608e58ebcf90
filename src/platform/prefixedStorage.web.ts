/** `localStorage`, limited to the keys that start with `prefix`. */
export const prefixedStorage = (prefix: string) => ({
  get: (name: string) => localStorage.getItem(prefix + name),
  set: (name: string, text: string) => localStorage.setItem(prefix + name, text),
  remove: (name: string) => localStorage.removeItem(prefix + name),
  keys: () =>
    Object.keys(localStorage)
      .filter((key) => key.startsWith(prefix))
      .map((key) => key.slice(prefix.length)),
});
