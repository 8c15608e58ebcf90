/*
 * Accepts posts for one collector account, answering 400 unless the JSON body has an `events`
 * array, and keeps none of the events.
 */
import { collectorAccountId, hosts } from 'src/foundation/settings';
import type { Service } from '../cloud';
import { errorResponse } from '../response';

/** The web-analytics collector. */
export const collector: Service = {
  host: hosts.collector,
  routes: {
    [`POST /v3/${collectorAccountId}`]: (request) => {
      if (!Array.isArray(JSON.parse(request.text).events)) throw errorResponse(400, 'InvalidParameter');
    },
  },
};
