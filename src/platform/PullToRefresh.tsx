import type { ComponentType } from 'react';
import { RefreshControl, type RefreshControlProps } from 'react-native';

/** For the `refreshControl` of a ScrollView or FlatList. */
export const PullToRefresh: ComponentType<
  Pick<RefreshControlProps, 'refreshing' | 'onRefresh' | 'children'>
> = RefreshControl;
