const build = (isDevelopment: boolean, variables: Record<string, string>) => {
  jest.resetModules();
  jest.replaceProperty(process, 'env', { ...process.env, ...variables });
  jest.replaceProperty(globalThis as unknown as { __DEV__: boolean }, '__DEV__', isDevelopment);
  return require('./settings') as typeof import('./settings');
};
afterEach(() => jest.restoreAllMocks());

it('a release build refuses to start with placeholder hosts', () => {
  expect(() => build(false, {})).toThrow('EXPO_PUBLIC_CLOUD_DOMAIN');
  expect(
    build(false, { EXPO_PUBLIC_CLOUD_DOMAIN: 'cloud.test' }).regionalHost('commercial', 'de-fra-1'),
  ).toBe('commercial.de-fra-1.cloud.test');
  expect(() => build(false, { EXPO_PUBLIC_GATEWAY: '/cloud' })).not.toThrow();
  expect(() => build(true, {})).not.toThrow();
});

it("applies the host settings to the SDK's clients too", () => {
  const { regionalHost } = build(true, {
    EXPO_PUBLIC_CLOUD_DOMAIN: 'cloud.test',
    EXPO_PUBLIC_REGIONAL_IDENTITY_HOST: 'id-{region}.other.test',
  });
  const { identity, monitoring } = (require('src/sdk') as typeof import('src/sdk')).kyrSdkIndex;
  const httpClient = { send: jest.fn() };
  const clients = [
    new identity.IdentityClient({ httpClient }),
    new monitoring.MonitoringClient({ httpClient }),
  ];
  for (const client of clients) client.regionId = 'de-fra-1';
  expect([
    regionalHost('identity', 'de-fra-1'),
    ...clients.map(({ endpoint }) => new URL(endpoint).host),
  ]).toEqual(['id-de-fra-1.other.test', 'id-de-fra-1.other.test', 'monitoring.de-fra-1.cloud.test']);
});
