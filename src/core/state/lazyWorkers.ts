import type { PayloadAction, UnknownAction } from '@reduxjs/toolkit';

/**
 * Sagas whose code is loaded together with the screens that need it, to keep the app's first script small. The root
 * saga only knows their actions, and runs `runLazyWorker` for them. The worker itself is registered by
 * `withLazyWorker`.
 */

type ActionCreator<Payload> = { (payload: Payload): PayloadAction<Payload>; type: string };
type Worker<Payload> = (action: PayloadAction<Payload>) => Generator;

/** The registered workers by the type of their action. */
const workers = new Map<string, Worker<never>>();

/**
 * Registers the worker of an action, and returns the action creator. Export it from the worker's module under a new
 * name. Screens that dispatch the action import it from there, and so they load the worker.
 */
export function withLazyWorker<Payload, Action>(
  action: Action & ActionCreator<Payload>,
  worker: Worker<NoInfer<Payload>>,
): Action {
  workers.set(action.type, worker);
  return action;
}

/** Runs the worker that is registered for the action. */
export function* runLazyWorker(action: UnknownAction) {
  const worker = workers.get(action.type);
  if (!worker) throw new Error(`${action.type} was not imported from the module of its worker.`);
  yield* worker(action as PayloadAction<never>);
}
