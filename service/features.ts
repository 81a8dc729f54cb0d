import * as tables from './features/tables';
import type { Feature, Role, Route } from './http';

/** The servers that send null instead of an empty list, as many servers do. */
const SENDS_NULL_FOR_EMPTY_LISTS: readonly Role[] = ['main', 'newer'];

/** Replaces all empty lists in the body of a reply with null. */
function replaceEmptyLists(value: unknown): unknown {
  if (!value || typeof value !== 'object' || Buffer.isBuffer(value)) return value;
  if (Array.isArray(value)) return value.length > 0 ? value.map(replaceEmptyLists) : null;
  return Object.fromEntries(Object.entries(value).map(([name, field]) => [name, replaceEmptyLists(field)]));
}

function withoutEmptyLists(route: Route): Route {
  if (!SENDS_NULL_FOR_EMPTY_LISTS.includes(route.role)) return route;
  return {
    ...route,
    handle: async (request) => {
      const reply = await route.handle(request);
      return { ...reply, body: replaceEmptyLists(reply.body) };
    },
  };
}

const allRoutes = Object.values(tables).flat() satisfies Feature;

/** Every route of the service. */
export const features: Route[] = allRoutes.map(withoutEmptyLists);
