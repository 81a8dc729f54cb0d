/*
 * Creates the app's Redux store, restores the persisted slices into it, and starts the sagas. All
 * of this happens once, when the module is first imported. The order at the end matters: the error
 * reporter and the watcher of the member are attached before `persistStore` begins to read the
 * storage, so they are in place when the stored session arrives.
 */
import { configureStore } from '@reduxjs/toolkit';
import {
  FLUSH,
  PAUSE,
  PERSIST,
  persistReducer,
  persistStore,
  type PersistedState,
  PURGE,
  REGISTER,
  REHYDRATE,
} from 'redux-persist';
import createSagaMiddleware from 'redux-saga';

import { unsentEventsTransform } from '@/core/analytics/eventsSlice';
import { isWeb } from '@/core/config/platformFlags';
import { getFailureCause } from '@/core/errors/failureCause';
import { createSharedSessionStorage, expiredSessionTransform } from '@/core/session/sharedSession';
import { clearDataWhenMemberChanges } from '@/core/session/watchMember';
import { isolateSagaErrors } from '@/core/state/isolateSagaErrors';
import { persistedSlices, readPersistedSlices } from '@/core/state/persistedSlices';
import { attachStorageErrorReporter, storage } from '@/core/state/storage';
import { attachStore } from '@/core/state/store';
import { errorReporter } from '@/platform/errorReporter';

import { rootReducer } from './rootReducer';
import { rootSaga } from './rootSaga';

const persistedReducer = persistReducer<ReturnType<typeof rootReducer>>(
  {
    key: 'root',
    storage: isWeb ? createSharedSessionStorage() : storage,
    whitelist: persistedSlices,
    // Replaces the library's own reader, which would also run the transforms on what it reads.
    // Here they act when the state is written, and `readPersistedSlices` alone decides what is
    // restored. With the key 'root', the record is 'persist:root'.
    getStoredState: async (config) =>
      readPersistedSlices(await config.storage.getItem(`persist:${config.key}`)) as PersistedState,
    transforms: isWeb ? [expiredSessionTransform, unsentEventsTransform] : [expiredSessionTransform],
  },
  rootReducer,
);

const sagaMiddleware = createSagaMiddleware({ effectMiddlewares: [isolateSagaErrors] });

export const store = configureStore({
  reducer: persistedReducer,
  // The saga middleware passes an action on to the reducers before the sagas get it, so a saga
  // already sees the updated state.
  middleware: (getDefaultMiddleware) =>
    getDefaultMiddleware({
      // Without `Infinity`, these checks would log a warning whenever the developer's machine is slow.
      immutableCheck: { warnAfter: Infinity },
      serializableCheck: {
        warnAfter: Infinity,
        ignoredActions: [FLUSH, REHYDRATE, PAUSE, PERSIST, PURGE, REGISTER],
        // These fields contain form data and callbacks. Only sagas read them, so they never get into the state.
        ignoredActionPaths: ['payload.body', 'payload.scrollToEnd', 'payload.onDone', 'payload.onUndone'],
      },
    }).concat(sagaMiddleware),
});

/**
 * Merges the type of this store into the other module's interface. It has no effect at run time.
 */
declare module '@/core/state/store' {
  interface Register {
    store: typeof store;
  }
}

attachStorageErrorReporter((failure) => errorReporter.captureException(getFailureCause(failure)));
attachStore(store);
clearDataWhenMemberChanges(store);

export const persistor = persistStore(store);

// Must come after `configureStore`, because redux-saga throws an error if a saga is run before its
// middleware belongs to a store.
sagaMiddleware.run(rootSaga);
