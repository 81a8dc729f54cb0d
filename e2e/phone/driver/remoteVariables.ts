import { features } from '../../../service/features';
import type { Route } from '../../../service/http';

type Tree = Record<string, unknown>;

const isTree = (value: unknown): value is Tree =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Returns a copy of `base` with the changes, also inside nested objects. */
function mergeDeep(base: unknown, changes: unknown): unknown {
  if (!isTree(base) || !isTree(changes)) return changes;
  const merged = Object.entries(changes).map(([key, value]) => [key, mergeDeep(base[key], value)]);
  return { ...base, ...Object.fromEntries(merged) };
}

/** Returns overrides for the routes of the stand-in service that send the remote variables, with some of them changed. */
export const changeVariables = (variable: object): Route[] =>
  features
    .filter(({ path }) => /device\/(check-in|sign-out)$/.test(path))
    .map((route) => ({
      ...route,
      handle: async (request) => {
        const reply = await route.handle(request);
        return { ...reply, body: mergeDeep(reply.body, { result: { variable } }) };
      },
    }));
