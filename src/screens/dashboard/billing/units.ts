/** The two rows of a billing figure. */
export const UnitType = { CURRENCY: 'Currency', DAYS: 'Days' } as const;
