import { features } from '../../../service/features';
import type { Route } from '../../../service/http';

type Tree = Record<string, unknown>;

const isTree = (value: unknown): value is Tree =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

function merge(base: unknown, changes: unknown): unknown {
  if (!isTree(base) || !isTree(changes)) return changes;
  const merged = Object.entries(changes).map(([key, value]) => [key, merge(base[key], value)]);
  return { ...base, ...Object.fromEntries(merged) };
}

/** The answers that carry the remote variables, with some of them changed. */
export const changeVariables = (variable: object): Route[] =>
  features
    .filter(({ path }) => /device\/(check-in|sign-out)$/.test(path))
    .map((route) => ({
      ...route,
      handle: async (request) => {
        const reply = await route.handle(request);
        return { ...reply, body: merge(reply.body, { result: { variable } }) };
      },
    }));
