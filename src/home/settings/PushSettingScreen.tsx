/*
 * Lists the push settings once they have loaded, and until then shows the loading or failure
 * state. Two hooks do the work: one loads the settings from the server, the other keeps the
 * permission of the phone up to date, and both read their results from the `permission` state in
 * the store. Each switch handles its own presses and calls back only when the user has to change
 * the phone's settings, so all rows share one permission popup.
 */
import { Fragment, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { EnvModeSwitch } from '@/integrations/developer/EnvModeSwitch';
import { usePushPermission } from '@/integrations/notificationSettings/usePushPermission';
import { LoadingOrFailure } from '@/ui/layout/LoadingOrFailure';
import { SectionDivider } from '@/ui/layout/SectionDivider';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';

import { loadPushSettings, useHasNotificationPermission, usePushSwitchValues } from './pushSettingHooks';
import { PUSH_KEYS } from './pushSettings';
import { PushSettingSwitch } from './PushSettingSwitch';

/** The screen with a switch for each kind of notification that the user can get. */
export default function PushSettingScreen() {
  /** Says if the switch of a setting is on. Null while the settings load. */
  const isSwitchOn = usePushSwitchValues();
  const hasNotificationPermission = useHasNotificationPermission();
  const hasFailed = useAppSelector(({ permission }) => permission.pushError !== null);
  const { openPermissionPopup, permissionPopup } = usePushPermission();

  // The overlay must go away after a failure too, or it would stay on top of the failure text.
  useLoadingOverlay(!isSwitchOn && !hasFailed);
  useEffect(() => {
    logAction('view_notification_setting', '알림 설정 화면');
  }, []);

  // Only missing settings lead here. An error that leaves the loaded settings in the store doesn't
  // replace the list.
  if (!isSwitchOn) {
    return (
      <View style={styles.screen}>
        <LoadingOrFailure
          query={{ isError: hasFailed, refetch: loadPushSettings }}
          failureText="알림 설정을 불러오지 못했습니다."
        />
      </View>
    );
  }
  return (
    <View style={styles.screen}>
      {PUSH_KEYS.map((key) => (
        <Fragment key={key}>
          {key === 'sms_recv_agree' && <SectionDivider />}
          <PushSettingSwitch
            settingKey={key}
            isOn={isSwitchOn(key)}
            hasNotificationPermission={hasNotificationPermission}
            onPermissionNeeded={openPermissionPopup}
          />
        </Fragment>
      ))}
      <EnvModeSwitch />
      {permissionPopup}
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: Colors.base.white } });
