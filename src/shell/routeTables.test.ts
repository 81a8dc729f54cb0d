import * as routeNames from '@/core/navigation/routeNames';

import { NESTED_ROUTES, ROOT_ROUTES, SCREENS } from './routeTables';

test('every registered route has a known name, and a screen or a navigator', () => {
  const nested = Object.values(NESTED_ROUTES).flat();
  const registered = new Set<string>([...ROOT_ROUTES, ...nested].map(({ name }) => name));
  const tabs = Object.keys(NESTED_ROUTES).filter((name) => !registered.has(name));
  expect(registered.size + tabs.length).toBe(87);
  const known = new Set<string>(Object.values(routeNames).filter((name) => typeof name === 'string'));
  const navigators = [...Object.keys(NESTED_ROUTES), routeNames.MAIN];
  for (const name of registered) {
    expect(known).toContain(name);
    expect(name in SCREENS || navigators.includes(name)).toBe(true);
  }
});
