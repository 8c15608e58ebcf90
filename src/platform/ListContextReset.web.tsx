import type { Context } from 'react';
import { VirtualizedList } from 'react-native';
import type * as phone from './ListContextReset';

const ListContext = VirtualizedList.contextType as Context<unknown>;

export const ListContextReset = (({ children }) => (
  <ListContext value={null}>{children}</ListContext>
)) satisfies typeof phone.ListContextReset;
