/*
 * Checks the form of the posted metrics and log records and stores nothing itself. Both routes
 * read the body through `records`, which insists on a list.
 */
import { hosts } from 'src/foundation/settings';
import type { CloudRequest, Service } from '../cloud';
import { errorResponse } from '../response';
import { requireSignature } from '../signature';

/** Accepts metrics and log records; tests read them with `cloud.seen`. */
export const telemetry: Service = {
  host: hosts.telemetry,
  guard: requireSignature,
  routes: {
    'POST /v1/tracking-events': (request) => {
      if (!request.headers['x-console-telemetry-origin']) throw errorResponse(400, 'MissingOrigin');
      // An empty list is refused as well as a longer one.
      if (records(request).length !== 1)
        throw errorResponse(400, 'InvalidParameter', 'One log record at a time');
    },
    'POST /v1/metrics': (request) => {
      // `every` also holds for an empty list, so a batch without metrics is accepted. An empty
      // name or a timestamp of 0 counts as missing.
      const complete = records(request).every(({ name, timestamp }) => name && timestamp);
      if (!complete) throw errorResponse(400, 'InvalidParameter', 'A metric has a name and a timestamp');
    },
  },
};

function records(request: CloudRequest): Record<string, unknown>[] {
  const body = JSON.parse(request.text);
  if (!Array.isArray(body)) throw errorResponse(400, 'InvalidParameter', 'A list is expected');
  return body;
}
