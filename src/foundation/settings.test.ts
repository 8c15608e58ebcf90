/**
 * Checks what the build settings do with environment variables. The settings are computed while
 * their module loads, so `build` clears the module registry, sets the variables and `__DEV__`, and
 * only then requires the module. Variables add up over the calls within one test, because each
 * call starts from the current `process.env`.
 */
const build = (isDevelopment: boolean, variables: Record<string, string>) => {
  jest.resetModules();
  jest.replaceProperty(process, 'env', { ...process.env, ...variables });
  jest.replaceProperty(globalThis as unknown as { __DEV__: boolean }, '__DEV__', isDevelopment);
  return require('./settings') as typeof import('./settings');
};
// Puts back the real `process.env` and `__DEV__`, which would otherwise leak into the next test.
afterEach(() => jest.restoreAllMocks());

it('a release build refuses to start with placeholder hosts', () => {
  expect(() => build(false, {})).toThrow('EXPO_PUBLIC_CLOUD_DOMAIN');
  // One variable is enough, since the other hosts are derived from the domain.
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
    EXPO_PUBLIC_SERVICE_HOSTS: '{"limits":"{region}.limits.test"}',
  });
  // Required after `build`, so that it shares the module registry, and thus the host table, with
  // the settings just loaded.
  const { identity, limits, monitoring } = (require('src/sdk') as typeof import('src/sdk')).kyrSdkIndex;
  const httpClient = { send: jest.fn() };
  const clients = [
    new identity.IdentityClient({ httpClient }),
    new limits.LimitsClient({ httpClient }),
    new monitoring.MonitoringClient({ httpClient }),
  ];
  // Limits has a host of its own, while monitoring has none and falls back to the domain.
  for (const client of clients) client.regionId = 'de-fra-1';
  expect([
    regionalHost('identity', 'de-fra-1'),
    ...clients.map(({ endpoint }) => new URL(endpoint).host),
  ]).toEqual([
    'id-de-fra-1.other.test',
    'id-de-fra-1.other.test',
    'de-fra-1.limits.test',
    'monitoring.de-fra-1.cloud.test',
  ]);
});

describe('app.config.js', () => {
  // `doMock` is not hoisted as `jest.mock` is, so its factory can use `version`.
  const configure = (version: string, variables: Record<string, string> = {}) => {
    jest.resetModules();
    jest.doMock('../../package.json', () => ({ version }));
    jest.replaceProperty(process, 'env', { ...process.env, ...variables });
    return require('../../app.config.js')({ config: {} });
  };

  it('derives build numbers that grow with the version and that stores accept', () => {
    // In ascending order by number, not by text: 1.6.100 follows 1.6.15, and 1.10.0 follows 1.7.0.
    const versions = ['1.6.15', '1.6.100', '1.7.0', '1.10.0', '2.0.0', '99.999.999'];
    const codes = versions.map((version) => configure(version).android.versionCode);
    // Sorts a copy, because `sort` works in place and the array would then be compared with
    // itself. Equal codes would pass, hence the next check.
    expect(codes).toEqual([...codes].sort((one, other) => one - other));
    expect(new Set(codes).size).toBe(versions.length);
    expect(codes.at(-1)).toBeLessThan(2_100_000_000);
  });

  it('refuses a release with a gateway on another server, or without its settings', () => {
    const release = (gateway: string) => () =>
      configure('1.0.0', { NODE_ENV: 'production', EXPO_PUBLIC_GATEWAY: gateway });
    expect(release('http://10.0.2.2:8081/cloud')).toThrow('EXPO_PUBLIC_GATEWAY');
    expect(release('')).toThrow('EXPO_PUBLIC_CLOUD_DOMAIN');
    expect(release('/cloud')).not.toThrow();
  });

  // The failing rows have a placeholder domain, a scheme before the host, and a key without
  // quotes, which is not JSON.
  it.each([
    ['{"core":"core.{region}.cloud.test"}', undefined],
    ['{"core":"core.{region}.cloud.example"}', 'EXPO_PUBLIC_SERVICE_HOSTS'],
    ['{"core":"https://core.{region}.cloud.test"}', 'EXPO_PUBLIC_SERVICE_HOSTS'],
    ['{core:"core.{region}.cloud.test"}', 'EXPO_PUBLIC_SERVICE_HOSTS'],
  ])('a release with the service hosts %s fails: %s', (hosts, problem) => {
    // Fills the other required settings, so that the service hosts alone decide the outcome.
    const names = ['CLOUD_DOMAIN', 'APP_STORE_URL', 'PLAY_STORE_HOST', 'COLLECTOR_ACCOUNT_ID'];
    const settings = Object.fromEntries(names.map((name) => [`EXPO_PUBLIC_${name}`, 'cloud.test']));
    const release = () =>
      configure('1.0.0', { ...settings, NODE_ENV: 'production', EXPO_PUBLIC_SERVICE_HOSTS: hosts });
    if (problem) expect(release).toThrow(problem);
    else expect(release).not.toThrow();
  });
});
