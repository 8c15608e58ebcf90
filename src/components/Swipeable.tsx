import { lazy, Suspense } from 'react';
import type { SwipeableRow } from './SwipeableRow';

const PlainRow: typeof SwipeableRow = ({ children }) => <>{children}</>;

/** Gestures take more code than all that shows before the first such row. Where it can't be had, nothing is swiped. */
const Row = lazy(() => import('./SwipeableRow').catch(() => ({ default: PlainRow })));

/** A `SwipeableRow` whose code comes once such a row is drawn; until then it is a row like any other. */
export const Swipeable: typeof SwipeableRow = (props) => (
  <Suspense fallback={props.children}>
    <Row {...(props as Parameters<typeof PlainRow>[0])} />
  </Suspense>
);
