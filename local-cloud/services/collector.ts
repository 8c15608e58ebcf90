import { collectorAccountId, hosts } from 'src/foundation/settings';
import { refusal } from '../answer';
import type { Service } from '../cloud';

/** The web-analytics collector. */
export const collector: Service = {
  host: hosts.collector,
  routes: {
    [`POST /v3/${collectorAccountId}`]: (request) => {
      if (!Array.isArray(JSON.parse(request.text).events)) throw refusal(400, 'InvalidParameter');
    },
  },
};
