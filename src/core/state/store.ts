import { useDispatch, useSelector } from 'react-redux';

/** The shell enters the type of its store here, so that no import leads from the ground to the features. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- Filled by declaration merging.
export interface Register {}

export type AppStore = Register['store'];
export type RootState = ReturnType<AppStore['getState']>;

export const useAppDispatch = useDispatch.withTypes<AppStore['dispatch']>();
export const useAppSelector = useSelector.withTypes<RootState>();

let attached: AppStore | undefined;

/** The store knows every feature, and every feature needs the store: it is handed over at start. */
export function attachStore(store: AppStore): void {
  attached = store;
}

/** For code outside components: HTTP clients, the navigation service, the event log. */
export function getStore(): AppStore {
  if (!attached) throw new Error('The store is not attached yet.');
  return attached;
}
