/** Obsolete limits that the service still lists; they are hidden. */
export const deprecatedLimits: readonly { name: string }[] = [];
