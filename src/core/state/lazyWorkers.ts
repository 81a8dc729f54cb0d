import type { PayloadAction, UnknownAction } from '@reduxjs/toolkit';

/**
 * A lazy worker is a saga whose code is loaded together with the screens that need it. That keeps the app's first
 * script small. `registerLazyWorker` registers the saga when its code is loaded. The root saga doesn't import it, and
 * runs it with `runLazyWorker`.
 */

type ActionCreator<Payload> = { (payload: Payload): PayloadAction<Payload>; type: string };
type Worker<Payload> = (action: PayloadAction<Payload>) => Generator;

/** The registered workers by the type of their action. */
const workers = new Map<string, Worker<never>>();

/**
 * Registers the saga that handles an action, and returns the action creator unchanged. Screens must import the action
 * creator from the saga's file, so that the saga is loaded together with the screen.
 */
export function registerLazyWorker<Payload, Action>(
  action: Action & ActionCreator<Payload>,
  worker: Worker<NoInfer<Payload>>,
): Action {
  workers.set(action.type, worker);
  return action;
}

/** Runs the saga that `registerLazyWorker` has registered for the action. */
export function* runLazyWorker(action: UnknownAction) {
  const worker = workers.get(action.type);
  if (!worker) throw new Error(`${action.type} was not imported from the module of its worker.`);
  yield* worker(action as PayloadAction<never>);
}
