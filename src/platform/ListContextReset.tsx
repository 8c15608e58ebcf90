import type { ReactNode } from 'react';

/**
 * Wraps a list in a modal, so that it scrolls by itself although the modal was opened from within another list. React
 * Native's `Modal` already sees to that.
 */
export const ListContextReset = ({ children }: { children: ReactNode }): ReactNode => children;
