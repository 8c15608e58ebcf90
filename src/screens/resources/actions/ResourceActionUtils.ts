import { textAround } from 'src/components/InfoModal';
import { requireRecord } from 'src/data';
import { retryRequestUpdateTime } from 'src/foundation/appUtils';
import type { RetryConfiguration } from 'src/sdk/common';
import { logAllTelemetry, Metrics, mark, measureAndEmit, TelemetryType } from 'src/telemetry';
import type { BucketCounts } from '../buckets';
import type { ResourceKind } from '../kinds';
import { markActionStarted, markListOutdated } from '../pendingActions';
import { nameOf, type Resource, type ResourceType } from '../records';
import { type ResourceActionEntry, ResourceActionTypes } from './actionTable';

const ATTEMPTS = 2;
const RETRY_DELAY_S = 10;
const retryConfiguration: RetryConfiguration = {
  ...retryRequestUpdateTime(ATTEMPTS, RETRY_DELAY_S),
  // These answers say that nothing was done. After any other failure, a second attempt might do it twice.
  mayRepeat: (_, statusCode) => statusCode === 429 || statusCode === 503,
};

/** Whether the resource, as it is now, allows an action. */
export function getButtonAvailability(
  { actions }: ResourceKind,
  resource: Resource,
  entry: ResourceActionEntry,
) {
  const { ActiveButtonMappings } = actions.list;
  if (!ActiveButtonMappings) return true;
  const state = resource.lifecycleState ?? '';
  const isAllowedInState =
    Object.hasOwn(ActiveButtonMappings, state) && ActiveButtonMappings[state]?.includes(entry.title) === true;
  return isAllowedInState && (actions.isAllowed?.(resource) ?? true);
}

export const isDestructive = ({ title }: ResourceActionEntry) =>
  title === ResourceActionTypes.Stop || title === ResourceActionTypes.Delete;

/** The confirmation's message, as `InfoModal` takes it. */
export function getDialogText(entry: ResourceActionEntry, resource: Resource, bucketCounts?: BucketCounts) {
  if (!isDestructive(entry)) return { messageText: entry.dialogText };
  const messageText = bucketCounts
    ? textAround('ResourceActions.dialog.deleteObjectStorage', 'displayName', bucketCounts)
    : ([entry.dialogText, '?'] as const);
  return { messageText, boldText: nameOf(resource) };
}

export const isNameConfirmed = (typed: string, resource: Resource) =>
  typed !== '' && typed === nameOf(resource);

export const getMetricName = (type: ResourceType, { action, api }: ResourceActionEntry) =>
  `${type}_${action ?? api}`;

/** Whether a resource's new state shows that an action was carried out, although it seemed to fail. */
export const hasTakenEffect = ({ leadsTo }: ResourceActionEntry, before: Resource, now: Resource) =>
  now.lifecycleState !== before.lifecycleState && leadsTo.includes(now.lifecycleState ?? '');

/** What the details screen shows once the service has accepted an action. */
export type ActionResult = { lifecycleState?: string; isDeleted?: boolean };

type ActionResponse = Record<string, unknown>;
type ActionClient = Record<string, (request: object) => Promise<ActionResponse>>;

/** Runs a confirmed action. It goes on when its screen is closed. */
export async function runAction(
  kind: ResourceKind,
  client: unknown,
  resource: Resource,
  entry: ResourceActionEntry,
): Promise<ActionResult> {
  const { type, actions } = kind;
  markActionStarted(type);
  try {
    const metric = getMetricName(type, entry);
    const send = async () => {
      mark(metric);
      return (client as ActionClient)[entry.api]?.({
        ...actions.requestParam(resource),
        ...(entry.action && { action: entry.action }),
        retryConfiguration,
      });
    };
    const { contents } = actions;
    const response = await (contents && entry.isTerminate
      ? contents.deleteWith(client, resource, send)
      : send());
    measureAndEmit(metric);
    const result = resultOf(kind, entry, requireRecord<ActionResponse>(response));
    logAllTelemetry(`${Metrics.RESOURCE_ACTION}_${type}_${entry.title}`, TelemetryType.PageView);
    return result;
  } finally {
    // The user may have returned to the list while the call ran, in which case it reloaded too early.
    markListOutdated(type);
  }
}

/** Throws when the response doesn't show that the action was accepted. */
function resultOf(
  { actions }: ResourceKind,
  entry: ResourceActionEntry,
  response: ActionResponse,
): ActionResult {
  const { responseField = '', stateAfterDelete } = actions;
  if (entry.isTerminate) return stateAfterDelete ? { lifecycleState: stateAfterDelete } : { isDeleted: true };
  const { lifecycleState } = requireRecord<Resource>(response[responseField], 'lifecycleState');
  return { lifecycleState };
}
