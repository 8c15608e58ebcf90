import { renderHook, waitFor } from '@testing-library/react-native';
import { newCloud } from 'local-cloud/services';
import { signOnAs } from 'local-cloud/signOnAs';
import { sessionWrapper } from 'src/data/testSession';
import { MetricsClient } from 'src/telemetry';
import { useTrialUsage } from './useTrialUsage';

test.each([
  ['lack the account', { body: '{"capabilities": {}}' }],
  ['are refused', { status: 403 }],
])('capabilities that %s fail the billing page and are reported once', async (_, fault) => {
  const cloud = newCloud();
  await signOnAs(cloud, 'tom');
  cloud.disturb('GET /20160918/compartments/{id}/capabilities', fault);
  const reported = jest.spyOn(MetricsClient.getInstance(), 'emitError').mockClear();
  const { result } = renderHook(useTrialUsage, { wrapper: sessionWrapper() });
  await waitFor(() => expect(result.current.capabilityLoadError).toBe(true), { timeout: 10_000 });
  expect(reported.mock.calls.map(([name]) => name)).toEqual(['ERROR_API_CAPABILITY']);
});
