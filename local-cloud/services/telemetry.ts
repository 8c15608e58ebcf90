import { hosts } from 'src/foundation/settings';
import { refusal } from '../answer';
import type { CloudRequest, Service } from '../cloud';
import { signed } from '../signature';

/** Accepts metrics and log records; tests read them with `cloud.seen`. */
export const telemetry: Service = {
  host: hosts.telemetry,
  guard: signed,
  routes: {
    'POST /v1/tracking-events': (request) => {
      if (!request.headers['x-console-telemetry-origin']) throw refusal(400, 'MissingOrigin');
      if (records(request).length !== 1) throw refusal(400, 'InvalidParameter', 'One log record at a time');
    },
    'POST /v1/metrics': (request) => {
      const complete = records(request).every(({ name, timestamp }) => name && timestamp);
      if (!complete) throw refusal(400, 'InvalidParameter', 'A metric has a name and a timestamp');
    },
  },
};

function records(request: CloudRequest): Record<string, unknown>[] {
  const body = JSON.parse(request.text);
  if (!Array.isArray(body)) throw refusal(400, 'InvalidParameter', 'A list is expected');
  return body;
}
