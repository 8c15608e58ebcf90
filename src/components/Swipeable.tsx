import { lazy, Suspense } from 'react';
import type { SwipeableRow } from './SwipeableRow';

const PlainRow: typeof SwipeableRow = ({ children }) => <>{children}</>;

/** The gesture and animation libraries are large, so they load lazily. If that fails, rows can't be swiped. */
const Row = lazy(() => import('./SwipeableRow').catch(() => ({ default: PlainRow })));

/** A lazily loaded `SwipeableRow`. It renders its children alone until the code has loaded. */
export const Swipeable: typeof SwipeableRow = (props) => (
  <Suspense fallback={props.children}>
    <Row {...(props as Parameters<typeof PlainRow>[0])} />
  </Suspense>
);
