import { useSelector } from 'react-redux';
import { legacy_createStore as createStore } from 'redux';
import type { Sections, StoreAction } from './reducers';

type SectionName = keyof Sections;

/** A section is undefined until `addStoreSection` has registered it. */
export type StoreState = { readonly [Name in SectionName]?: Readonly<Sections[Name]> };

type AnyReducer = (state: unknown, action: StoreAction) => unknown;

const reducers = new Map<SectionName, AnyReducer>();

/** Like `combineReducers`, for sections that are added at run time. Unchanged state keeps its identity. */
function reduce(state: StoreState | undefined, action: StoreAction): StoreState {
  const before = state ?? {};
  const changed: Partial<Record<SectionName, unknown>> = {};
  for (const [name, reducer] of reducers) {
    const section = reducer(before[name], action);
    if (section !== before[name]) changed[name] = section;
  }
  return Object.keys(changed).length ? ({ ...before, ...changed } as StoreState) : before;
}

export const store = createStore(reduce);

/**
 * Registers a section. Registering it again replaces the reducer but keeps the state, so that it is never
 * undefined for a mounted screen.
 */
export function addStoreSection<Name extends SectionName>(
  name: Name,
  reducer: (state: Sections[Name] | undefined, action: StoreAction) => Sections[Name],
): void {
  reducers.set(name, reducer as AnyReducer);
  if (!store.getState()[name]) store.dispatch({ type: 'SectionAdded' } as unknown as StoreAction);
}

export function useSection<Name extends SectionName>(name: Name): StoreState[Name] {
  return useSelector((state: StoreState) => state[name]);
}
