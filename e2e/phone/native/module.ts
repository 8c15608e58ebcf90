export type OS = 'android' | 'ios';

/** Native modules under the names by which the app asks for them. */
export type Modules = Record<string, object>;

export const noop = () => {};

/** A native object claims to have every property. By that the worklets library knows not to copy it. */
export const hostObject = <T extends object>(members: T): T => new Proxy(members, { has: () => true });

/** A module whose other methods do nothing, or what `fallback` says. */
export function stub<T extends object>(
  members = {} as T,
  fallback: (name: string) => unknown = () => noop,
): T {
  return new Proxy(members, {
    get: (target, name) =>
      name in target || typeof name !== 'string' || name === 'then'
        ? Reflect.get(target, name)
        : fallback(name),
  });
}

export const withConstants = (constants: object, methods: object = {}) =>
  stub({ ...constants, getConstants: () => hostObject(constants), ...methods });

/** Some libraries refuse to start unless their native half has their own version. */
export const versionOf = (library: string): string => require(`${library}/package.json`).version;
