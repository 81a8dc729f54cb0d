import type { PayloadAction, UnknownAction } from '@reduxjs/toolkit';

type Start<Payload> = { (payload: Payload): PayloadAction<Payload>; type: string };
type Worker<Payload> = (action: PayloadAction<Payload>) => Generator;

const workers = new Map<string, Worker<never>>();

/**
 * For a worker outside of the first script. Its module exports the action that this gives back, under a name of its own,
 * and whoever dispatches the action imports that one: so the worker comes along.
 */
export function withLazyWorker<Payload, Action>(
  action: Action & Start<Payload>,
  worker: Worker<NoInfer<Payload>>,
): Action {
  workers.set(action.type, worker);
  return action;
}

/** What a saga runs for such an action. */
export function* runLazyWorker(action: UnknownAction) {
  const worker = workers.get(action.type);
  if (!worker) throw new Error(`${action.type} was not imported from the module of its worker.`);
  yield* worker(action as PayloadAction<never>);
}
