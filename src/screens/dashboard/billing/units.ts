/** What a billing tile measures. */
export const UnitType = { CURRENCY: 'Currency', DAYS: 'Days' } as const;
