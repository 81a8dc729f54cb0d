/*
 * Shows the parts of "my page" and the settings that depend on running on a phone.
 * `hasPhoneEntries` switches these entries on in the browser, and the version lines get a fixed
 * version and kind of update.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { GuestMyPage } from '@/home/myPage/GuestMyPage';
import { MyPageIconRow } from '@/home/myPage/MyPageIconRow';
import { PushSettingRow } from '@/home/settings/PushSettingRow';
import PushSettingScreen from '@/home/settings/PushSettingScreen';
import SettingScreen from '@/home/settings/SettingScreen';
import { VersionLine } from '@/home/settings/VersionInfoRow';

import type { Exhibit } from './exhibit';

// All these components only appear on phones.

const PhoneSettings = () => (
  <View>
    <MyPageIconRow hasPhoneEntries />
    <SettingScreen hasPhoneEntries />
    <VersionLine version="8.3.3.12" update="restart" />
    <VersionLine version="8.3.3" update="store" withIcon />
  </View>
);

/**
 * The row shows the `value` it gets, so without this state the switch would not stay where it was
 * moved.
 */
function PushSwitch() {
  const [isOn, setIsOn] = useState(true);
  return (
    <PushSettingRow title="신차 등록" content="신규 출시 차량" value={isOn} onPressSwitchBtn={setIsOn} />
  );
}

/**
 * The gallery passes no props to `render`. Components that need none stand here directly, and
 * `GuestMyPage` needs a function around it.
 */
export const myPage: Exhibit[] = [
  { name: 'guest-my-page', render: () => <GuestMyPage hasPhoneEntries /> },
  { name: 'phone-settings', render: PhoneSettings },
  { name: 'push-settings', render: PushSettingScreen },
  { name: 'push-switch', render: PushSwitch },
];
