/*
 * Sorts resource states into four classes and gives each class its look. List rows take an icon
 * and the class from `resourceStatusIcon`; the details card calls the same function for the class
 * only and looks up its own colour and icon by it, so both places agree on how a state is classed.
 * The lists for polling and deletion are independent of this classing.
 */
import type { ImageSourcePropType, TextStyle } from 'react-native';
import { ImageCatalog } from 'src/assets/icons';
import { Colors, styles } from 'src/foundation/theme';

/** Lifecycle states and a bucket's access types. No service sends `PROCESSING`: it shows while an action runs. */
export const ResourceStatus = {
  AVAILABLE: 'AVAILABLE',
  RUNNING: 'RUNNING',
  STOPPED: 'STOPPED',
  TERMINATED: 'TERMINATED',
  DELETED: 'DELETED',
  DELETING: 'DELETING',
  MOVING: 'MOVING',
  PROVISIONING: 'PROVISIONING',
  STARTING: 'STARTING',
  STOPPING: 'STOPPING',
  CREATINGIMAGE: 'CREATINGIMAGE',
  TERMINATING: 'TERMINATING',
  RESTORING: 'RESTORING',
  FAULTY: 'FAULTY',
  NoPublicAccess: 'NoPublicAccess',
  ObjectRead: 'ObjectRead',
  ObjectReadWithoutList: 'ObjectReadWithoutList',
  CREATING: 'CREATING',
  FAILED: 'FAILED',
  ACTIVE: 'ACTIVE',
  UNAVAILABLE: 'UNAVAILABLE',
  RESTOREINPROGRESS: 'RESTORE_IN_PROGRESS',
  BACKUPINPROGRESS: 'BACKUP_IN_PROGRESS',
  SCALEINPROGRESS: 'SCALE_IN_PROGRESS',
  AVAILABLENEEDSATTENTION: 'AVAILABLE_NEEDS_ATTENTION',
  UPDATING: 'UPDATING',
  RESTARTING: 'RESTARTING',
  PROCESSING: 'PROCESSING...',
} as const;

/** Details and lists poll a resource while it is in one of these states. */
export const ResourceIntermediateStates: readonly string[] = [
  ResourceStatus.DELETING,
  ResourceStatus.STARTING,
  ResourceStatus.STOPPING,
  ResourceStatus.TERMINATING,
  ResourceStatus.RESTARTING,
  ResourceStatus.RESTORING,
  ResourceStatus.CREATING,
  ResourceStatus.UPDATING,
  ResourceStatus.PROVISIONING,
];

/** From the service's acceptance of a deletion on. */
export const deletionStates: readonly string[] = [
  ResourceStatus.DELETING,
  ResourceStatus.DELETED,
  ResourceStatus.TERMINATING,
  ResourceStatus.TERMINATED,
];

/**
 * A missing state becomes "" and gives false, because the list has no such entry. The comparison
 * is exact, so `MOVING` and `PROCESSING`, which are not listed, give false as well.
 */
export const isIntermediateState = (state = '') => ResourceIntermediateStates.includes(state);

/**
 * The values, not the keys, index `statusCardOptions`. The key `default` has the value 'neutral',
 * which is why the card options have a `neutral` entry and the header options a `default` one.
 */
export const StatusType = {
  positive: 'positive',
  stopped: 'stopped',
  negative: 'negative',
  default: 'neutral',
} as const;
type StatusType = (typeof StatusType)[keyof typeof StatusType];

const positiveStates: readonly string[] = [
  ResourceStatus.AVAILABLE,
  ResourceStatus.RUNNING,
  ResourceStatus.NoPublicAccess,
  ResourceStatus.ACTIVE,
];
const negativeStates: readonly string[] = [
  ResourceStatus.TERMINATED,
  ResourceStatus.FAULTY,
  ResourceStatus.FAILED,
  ResourceStatus.UNAVAILABLE,
];

export const statusHeaderOptions = {
  positive: [ImageCatalog.runningCheck, StatusType.positive],
  stopped: [ImageCatalog.resourceListStopped, StatusType.stopped],
  negative: [ImageCatalog.resourceListNegative, StatusType.negative],
  default: [ImageCatalog.transitionStatus, StatusType.default],
} as const;

/** The icon of a list row, and the class of its state. */
export function resourceStatusIcon(state = ''): readonly [icon: ImageSourcePropType, type: StatusType] {
  if (positiveStates.includes(state)) return statusHeaderOptions.positive;
  if (state === ResourceStatus.STOPPED) return statusHeaderOptions.stopped;
  if (negativeStates.includes(state)) return statusHeaderOptions.negative;
  // Whatever the lists above don't name ends here, including "" and states that a service adds
  // later. For example, 'UPDATING' passes all three tests and gets the transition icon with the
  // class 'neutral'.
  return statusHeaderOptions.default;
}

const statusCardOptions = {
  positive: [Colors.green1, ImageCatalog.resourcePositive],
  stopped: [Colors.darkGray2, ImageCatalog.resourceDetailsStopped],
  negative: [Colors.darkGray2, ImageCatalog.resourceNegative],
  neutral: [Colors.darkYellow, ImageCatalog.resourceNeutral],
} as const;

/** How the status card of a details screen shows a state. */
export function resourceDetailsContent(
  state?: string,
): readonly [color?: string, icon?: ImageSourcePropType, textStyle?: TextStyle] {
  // The empty tuple leaves colour, icon and text style undefined. Without this line, a missing
  // state would get the neutral card.
  if (!state) return [];
  const [, type] = resourceStatusIcon(state);
  // For example, 'FAILED' has the class 'negative', which gives dark gray and the negative icon,
  // followed by the text style that all classes share.
  return [...statusCardOptions[type], styles.resourceLifeCycleState];
}
