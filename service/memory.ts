/** What one running service has been told. Services of tests run side by side, each with a memory of its own. */
export type Memory = Map<unknown, unknown>;

/**
 * Something that requests change: `const notesOf = remembered(() => new Map())`, and in a handler
 * `notesOf(request).set(…)`. It starts anew with every service.
 */
export function createServiceState<State>(create: () => State): (request: { memory: Memory }) => State {
  return ({ memory }) => {
    if (!memory.has(create)) memory.set(create, create());
    return memory.get(create) as State;
  };
}
