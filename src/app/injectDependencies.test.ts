import { newCloud } from 'local-cloud/services';
import { signOnAs } from 'local-cloud/signOnAs';
import { hosts } from 'src/foundation/settings';
import { logAllTelemetry } from 'src/telemetry';
import { injectDependencies } from './injectDependencies';

it('sends telemetry to the cloud, signed as the current user', async () => {
  const cloud = newCloud();
  await signOnAs(cloud, 'tom');
  injectDependencies();
  logAllTelemetry('API_INSTANCE_LIST', 'Error', { errorObject: new Error('Busy'), metricStatusCode: 503 });
  const posts = () => cloud.requests.filter(({ host }) => [hosts.telemetry, hosts.collector].includes(host));
  while (posts().length < 3) await new Promise((resolve) => setTimeout(resolve, 10));

  const signers = Object.fromEntries(posts().map(({ path, signer }) => [path, signer]));
  expect(signers).toEqual({
    '/v3/kyr-mobile': undefined,
    '/v1/metrics/': expect.stringContaining('user.tom'),
    '/v1/tracking-events/': expect.stringContaining('user.tom'),
  });
  const sessions = posts().flatMap(({ text }) => text.match(/csid\w+/g) ?? []);
  expect(new Set(sessions).size).toBe(1);
});
