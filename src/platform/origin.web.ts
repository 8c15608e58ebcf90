import type * as phone from './origin';

export const appOrigin = (() => location.origin) satisfies typeof phone.appOrigin;
