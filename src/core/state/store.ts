import { useDispatch, useSelector } from 'react-redux';

/**
 * Gives all code access to the Redux store. `shell/store.ts` creates the store from the slices of all features, so
 * nothing here can import it. Instead it adds its type to `Register`, and calls `attachStore` at start.
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- Filled by declaration merging.
export interface Register {}

export type AppStore = Register['store'];
export type RootState = ReturnType<AppStore['getState']>;

export const useAppDispatch = useDispatch.withTypes<AppStore['dispatch']>();
export const useAppSelector = useSelector.withTypes<RootState>();

let attachedStore: AppStore | undefined;

export function attachStore(store: AppStore): void {
  attachedStore = store;
}

/** For code outside of components, such as the HTTP clients. Components use `useAppSelector` and `useAppDispatch`. */
export function getStore(): AppStore {
  if (!attachedStore) throw new Error('The store is not attached yet.');
  return attachedStore;
}
