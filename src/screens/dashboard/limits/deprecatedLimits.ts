/** Limits that the service still lists and that mean nothing any more. */
export const deprecatedLimits: readonly { name: string }[] = [];
