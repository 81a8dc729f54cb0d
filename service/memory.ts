/** Everything that a running service stores. Several services can run at once in tests, each with its own memory. */
export type Memory = Map<unknown, unknown>;

/**
 * Creates a state that requests can change. It is stored in the memory of the running service, and `create` makes its
 * first value: `const notesOf = createServiceState(() => new Map())`. A handler gets the state of its service from the
 * request: `notesOf(request).set(…)`.
 */
export function createServiceState<State>(create: () => State): (request: { memory: Memory }) => State {
  return ({ memory }) => {
    if (!memory.has(create)) memory.set(create, create());
    return memory.get(create) as State;
  };
}
