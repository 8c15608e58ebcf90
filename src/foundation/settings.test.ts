const build = (isDevelopment: boolean, variables: Record<string, string>) => {
  jest.resetModules();
  jest.replaceProperty(process, 'env', { ...process.env, ...variables });
  jest.replaceProperty(globalThis as unknown as { __DEV__: boolean }, '__DEV__', isDevelopment);
  return require('./settings') as typeof import('./settings');
};
afterEach(() => jest.restoreAllMocks());

it('lets no release start with made-up hosts', () => {
  expect(() => build(false, {})).toThrow('EXPO_PUBLIC_CLOUD_DOMAIN');
  expect(
    build(false, { EXPO_PUBLIC_CLOUD_DOMAIN: 'cloud.test' }).regionalHost('commercial', 'de-fra-1'),
  ).toBe('commercial.de-fra-1.cloud.test');
  expect(() => build(false, { EXPO_PUBLIC_GATEWAY: '/cloud' })).not.toThrow();
  expect(() => build(true, {})).not.toThrow();
});
