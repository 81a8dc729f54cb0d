/*
 * Draws the bar at the bottom of the estimate box, with one button for selling the user's car and
 * one for buying a new car. A tap opens the screen first and then sends an event to Airbridge and
 * Braze.
 */
import { StyleSheet, View } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { getHost } from '@/core/config/environment';
import { navigate } from '@/core/navigation/navigation';
import { CONSULTING, WEB } from '@/core/navigation/routeNames';
import { Colors } from '@/core/theme';

import { SideBySideButtons } from './SideBySideButtons';

const from = 'mypage_estimate';

/** Returns the props of a button that opens a screen and reports the tap to analytics. */
const createFloatingButtonProps = (
  label: string,
  backgroundColor: string,
  brazeEvent: string,
  openScreen: () => void,
) => ({
  label,
  backgroundColor,
  // The label is also the reported action, so a new text on the button changes the analytics data
  // too.
  onPress: () => {
    openScreen();
    sendLogEvent(
      { airbridge: 'mypage_estimate_floating_click', braze: brazeEvent },
      { airbridge: { action: label }, braze: { action: label } },
    );
  },
});

/**
 * Built once, when the module loads. `getHost()` is inside the callback, so each tap uses the host
 * of the current environment.
 */
const BUTTONS = [
  createFloatingButtonProps(
    '내 차 판매 상담 신청',
    Colors.base.black,
    'mypage_estimate_floating_mycar_click',
    () => navigate(WEB, { title: '내 차 팔기', url: `${getHost()}/sell-my-car`, from }),
  ),
  createFloatingButtonProps(
    '신차 구매 상담 신청',
    Colors.primary.red_kavrin,
    'mypage_estimate_floating_new_car_click',
    () => navigate(CONSULTING, { from }),
  ),
];

export const FloatingButtons = () => (
  <View style={styles.bar}>
    <SideBySideButtons buttons={BUTTONS} />
  </View>
);

const styles = StyleSheet.create({
  bar: {
    minHeight: 70,
    justifyContent: 'center',
    paddingVertical: 8,
    paddingHorizontal: 16,
    borderTopWidth: 1,
    borderTopColor: Colors.base.grey200,
    backgroundColor: Colors.base.white,
  },
});
