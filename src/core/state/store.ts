import { useDispatch, useSelector } from 'react-redux';

/**
 * Gives all code access to the Redux store. `shell/store.ts` creates the store, but code in lower folders can't import
 * that file. So it passes the store to `attachStore`, and adds the store's type to `Register`.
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
