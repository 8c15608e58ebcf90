import { regionKeyTable as table } from 'src/sdk/common';

/** Maps the region key in a token to the region id that service clients use. */
export const regionKeyTable: Readonly<Record<string, string>> = table;
