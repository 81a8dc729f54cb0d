import type { ActionCreatorWithPayload, PayloadAction, UnknownAction } from '@reduxjs/toolkit';

type Worker<Payload> = (action: PayloadAction<Payload>) => Generator;

const workers = new Map<string, Worker<never>>();

/** For a worker outside of the first script: the screens that dispatch its action import the module that calls this. */
export const provideWorker = <Payload>(
  { type }: ActionCreatorWithPayload<Payload>,
  worker: Worker<Payload>,
): void => void workers.set(type, worker);

/** What a saga runs for such an action. */
export function* runLateWorker(action: UnknownAction) {
  const worker = workers.get(action.type);
  if (!worker) throw new Error(`No screen has brought the worker of ${action.type}.`);
  yield* worker(action as PayloadAction<never>);
}
