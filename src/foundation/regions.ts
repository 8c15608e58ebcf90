import { regionKeyTable as table } from 'src/sdk/common';

/** The platform's regions: the key that tokens carry, and the id that service clients are set to. */
export const regionKeyTable: Readonly<Record<string, string>> = table;
