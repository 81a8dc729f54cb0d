/*
 * Renders the tab bar with a fake navigation object and checks what a press causes: the
 * navigation, the analytics event and the vibration. `press` prepares the answer of `emit`,
 * renders the bar and presses one tab.
 */
import type { BottomTabBarProps } from '@react-navigation/bottom-tabs';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { handleOrvikVariableSetAction } from '@/integrations/device/orvikSlice';
import { airbridge } from '@/platform/airbridge';
import { device } from '@/platform/device';

import { BottomTabBar, TABS } from './BottomTabBar';
import { store } from './store';

const navigate = jest.fn();
const emit = jest.fn();
const sendEvent = jest.spyOn(airbridge, 'sendEvent').mockReturnValue();
const tap = jest.spyOn(device, 'vibrateBriefly').mockReturnValue();

/** Presses a tab while the home tab is focused. */
function press(name: string, defaultPrevented = false): void {
  // The bar reads `defaultPrevented` from the result of `emit`. True means that a screen has
  // handled the press itself.
  emit.mockReturnValue({ defaultPrevented });
  // Index 0 is the home tab. Only the fields that the bar uses are filled in, hence the cast
  // below.
  const state = { index: 0, routes: TABS.map(({ route }) => ({ key: route, name: route })) };
  render(
    <Provider store={store}>
      <BottomTabBar {...({ state, navigation: { emit, navigate } } as unknown as BottomTabBarProps)} />
    </Provider>,
  );
  fireEvent.press(screen.getByRole('tab', { name }));
}

// This clears the recorded calls but keeps the return values of the spies, so no real event or
// vibration is triggered.
beforeEach(() => jest.clearAllMocks());

// The variant changes only the `from` of the search tab. 마이페이지 has no parameters, so it opens with
// the screen that was last open in it.
test.each([
  [
    '커뮤니티',
    'A',
    'CommunityRefine',
    { screen: 'Community', params: { tabType: 'all', from: 'bottom_tab' } },
  ],
  ['탐색', 'A', 'TabSearch', { screen: 'Search', params: { initIdx: 0, from: 'search' } }],
  ['탐색', 'B', 'TabSearch', { screen: 'Search', params: { initIdx: 0, from: 'bottomtab' } }],
  ['마이페이지', 'A', 'TabMyPage', undefined],
])('the tab %s in variant %s opens %s', (label, variant, route, target) => {
  store.dispatch(handleOrvikVariableSetAction({ search: { landing: { test: variant } } }));
  press(label);
  expect(navigate.mock.calls).toEqual([[route, target]]);
  expect(sendEvent).toHaveBeenCalledWith('bottomtab_click', expect.objectContaining({ action: label }));
  expect(tap).toHaveBeenCalledTimes(1);
});

test.each([
  ['the tab in front', '홈', false],
  ['a press that a screen has taken', '탐색', true],
])('nothing is opened or reported after a press: %s', (_, label, isTaken) => {
  press(label, isTaken);
  // The event is sent even for the focused tab, because the bar checks the focus only afterwards.
  expect(emit).toHaveBeenCalledWith(expect.objectContaining({ type: 'tabPress', canPreventDefault: true }));
  for (const effect of [navigate, sendEvent, tap]) expect(effect).not.toHaveBeenCalled();
});
