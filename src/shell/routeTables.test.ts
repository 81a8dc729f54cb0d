import * as routeNames from '@/core/navigation/routeNames';

import { NESTED_ROUTES, ROOT_ROUTES, SCREENS } from './routeTables';

const nested = Object.values(NESTED_ROUTES).flat();
const registered = new Set<string>([...ROOT_ROUTES, ...nested].map(({ name }) => name));

test('every screen has a row in a navigator: without one it could not be opened', () => {
  expect(Object.keys(SCREENS).filter((name) => !registered.has(name))).toEqual([]);
});

test('every registered route has a known name, and a screen or a navigator', () => {
  const known = new Set<string>(Object.values(routeNames).filter((name) => typeof name === 'string'));
  const navigators = [...Object.keys(NESTED_ROUTES), routeNames.MAIN];
  for (const name of registered) {
    expect(known).toContain(name);
    expect(name in SCREENS || navigators.includes(name)).toBe(true);
  }
});
