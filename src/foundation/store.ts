import { useSelector } from 'react-redux';
import { legacy_createStore as createStore } from 'redux';
import type { Sections, StoreAction } from './reducers';

type SectionName = keyof Sections;

/** A section is absent until the part of the app that needs it has registered it. */
export type StoreState = { readonly [Name in SectionName]?: Readonly<Sections[Name]> };

type AnyReducer = (state: unknown, action: StoreAction) => unknown;

const reducers = new Map<SectionName, AnyReducer>();

/** Every section sees every action; one that changes nothing keeps its identity, and so does the whole state. */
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
 * Adds a section, which sees all later actions. A name that is already there takes the new reducer and keeps its
 * state, so that no screen ever sees it absent.
 */
export function addStoreSection<Name extends SectionName>(
  name: Name,
  reducer: (state: Sections[Name] | undefined, action: StoreAction) => Sections[Name],
): void {
  reducers.set(name, reducer as AnyReducer);
  if (!store.getState()[name]) store.dispatch({ type: 'SectionAdded' } as unknown as StoreAction);
}

/** A section for a component, which is drawn again when it changes. */
export function useSection<Name extends SectionName>(name: Name): StoreState[Name] {
  return useSelector((state: StoreState) => state[name]);
}
