/*
 * Serves alarms, their status and their history from one list, and leaves metric summaries to a
 * shared handler. An alarm stores no id: `idOf` derives it from the name, and `find` derives it
 * again to look the alarm up. Trigger times count back from one remembered moment, so repeated
 * requests report the same timestamps.
 */
import { MonitoringClient } from 'src/sdk/monitoring';
import { type Cloud, stateOf } from '../cloud';
import { paged } from '../paged';
import { summarizeMetricsData } from '../resources/metrics';
import { notFound } from '../response';
import { sdkService } from '../sdkService';

export interface Alarm {
  name: string;
  severity: 'CRITICAL' | 'ERROR' | 'WARNING' | 'INFO';
  status: 'FIRING' | 'OK';
  /** The last part of the compartment's id; without it the alarm belongs to the tenancy itself. */
  compartment?: string;
  /** Without it, the alarm is there in every region. */
  region?: string;
  minutesAgo: number;
  query: string;
  suppressed?: boolean;
}

/** An alarm that fires. Only the name is needed. */
export const alarm = (name: string, of: Partial<Alarm> = {}): Alarm => ({
  name,
  severity: 'CRITICAL',
  status: 'FIRING',
  minutesAgo: 10,
  query: 'CpuUtilization[1m].mean() > 90',
  ...of,
});

/** The alarms, the same for every customer. */
export const alarms = stateOf(() => [
  alarm('checkout-api: CPU above 90 %', { region: 'de-fra-1' }),
  alarm('orders-db: storage 80 % used', {
    severity: 'WARNING',
    minutesAgo: 95,
    query: 'StorageUtilization[5m]{resourceDisplayName = "orders-db"}.max() > 80',
  }),
  alarm('nightly-reports: run took longer than usual', { severity: 'INFO', minutesAgo: 400 }),
  alarm('bastion: unreachable', { severity: 'ERROR', status: 'OK', minutesAgo: 30 }),
  alarm('web-green: memory above 95 %', { compartment: 'production', severity: 'ERROR', minutesAgo: 3 }),
  alarm('eu-frankfurt-1-production-shop-worker-0002: memory above 95 %', {
    compartment: 'eu-frankfurt-1-production-shop-stock',
  }),
]);

/**
 * Each run of characters other than letters, digits and underscores becomes one hyphen:
 * `checkout-api: CPU above 90 %` ends in `checkout-api-cpu-above-90-`. Names that differ only in
 * case or punctuation share an id, and `find` then returns the first of them.
 */
const idOf = ({ name }: Alarm) => `kyrid1.alarm.${name.replace(/\W+/g, '-').toLowerCase()}`;

/** What `minutesAgo` counts back from: the first request for an alarm's time. */
const referenceTime = stateOf(() => Date.now());

/**
 * `earlier` adds minutes to the alarm's own: with `minutesAgo` 10 and `earlier` 70 the time is 80
 * minutes before the reference.
 */
const timeOf = ({ minutesAgo }: Alarm, cloud: Cloud, earlier = 0) =>
  new Date(referenceTime(cloud) - (minutesAgo + earlier) * 60_000).toISOString();

/**
 * Throws the 404 itself, so the handlers can use the result without a check.
 */
function find(cloud: Cloud, id?: string): Alarm {
  const found = alarms(cloud).find((candidate) => idOf(candidate) === id);
  if (!found) throw notFound();
  return found;
}

export const monitoring = sdkService(MonitoringClient, {
  summarizeMetricsData,
  listAlarmsStatus: (request, cloud) => {
    const compartmentId = request.url.searchParams.get('compartmentId') ?? '';
    // A tenancy id selects the alarms without a compartment. Any other id is cut to what follows
    // its last dot, so `kyrid1.compartment.production` asks for `production`.
    const requested = compartmentId.includes('.tenancy.') ? undefined : compartmentId.split('.').at(-1);
    // The default value lets an alarm without a region take the requested one, so that comparison
    // holds everywhere. The compartment must match exactly; alarms of child compartments are not
    // included.
    const here = alarms(cloud).filter(
      ({ compartment, region = request.params.region }) =>
        compartment === requested && region === request.params.region,
    );
    const summaries = here.map((item) => ({
      id: idOf(item),
      displayName: item.name,
      severity: item.severity,
      status: item.status,
      timestampTriggered: timeOf(item, cloud),
    }));
    return paged(summaries, request, 10);
  },
  getAlarm: ({ params }, cloud) => {
    // The end of a suppression is one hour after the cloud's current time and is worked out anew
    // for each request, unlike the trigger times.
    const { name, severity, query, suppressed } = find(cloud, params.alarmId);
    return {
      id: params.alarmId,
      displayName: name,
      severity,
      query,
      resolution: '5m',
      namespace: 'kyr_computeagent',
      suppression: suppressed && { timeSuppressUntil: new Date(cloud.now() + 3_600_000).toISOString() },
    };
  },
  getAlarmHistory: ({ params }, cloud) => {
    const item = find(cloud, params.alarmId);
    // Seven states give six changes. Because of `slice(1)`, `states[index]` is the state before
    // `state`: entry 0 goes from OK to FIRING at the trigger time, and entry 5 lies 5 * 70 = 350
    // minutes earlier.
    const states = ['OK', 'FIRING', 'OK', 'FIRING', 'OK', 'FIRING', 'OK'];
    return {
      alarmId: params.alarmId,
      // The newest first.
      entries: states.slice(1).map((state, index) => ({
        summary: `The alarm went from ${states[index]} to ${state}`,
        timestamp: timeOf(item, cloud, index * 70),
        timestampTriggered: timeOf(item, cloud, index * 70),
      })),
    };
  },
});
