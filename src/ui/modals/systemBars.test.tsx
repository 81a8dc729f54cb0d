/*
 * Checks the space at the lower end of a sheet for both platforms, with and without a system bar,
 * by rendering both space components together.
 */
import { render, screen } from '@testing-library/react-native';
import { Platform } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import type { ReactTestRendererJSON } from 'react-test-renderer';

import { HomeIndicatorSpace } from './HomeIndicatorSpace';
import { NavigationBarSpace } from './NavigationBarSpace';

afterEach(() => jest.restoreAllMocks());

test.each([
  ['ios', 34, 30],
  ['ios', 0, undefined],
  ['android', 48, 48],
  ['android', 0, undefined],
] as const)('on %s with a system bar of %i a sheet ends with a space of %s', (system, bottom, height) => {
  jest.replaceProperty(Platform, 'OS', system);
  render(
    <SafeAreaInsetsContext value={{ top: 0, left: 0, right: 0, bottom }}>
      <HomeIndicatorSpace />
      <NavigationBarSpace />
    </SafeAreaInsetsContext>,
  );
  const { children } = screen.toJSON() as ReactTestRendererJSON;
  // The list has exactly one entry, so only one of the two components may draw a space on a
  // platform. Otherwise the spaces would add up.
  expect(children).toEqual(
    height ? [expect.objectContaining({ props: { style: expect.objectContaining({ height }) } })] : null,
  );
});
