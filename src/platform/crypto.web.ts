// Browsers have Web Crypto built in.
export {};
