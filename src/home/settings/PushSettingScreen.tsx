import { Fragment, useEffect, useState } from 'react';
import { Linking, StyleSheet, View } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { EnvModeSwitch } from '@/integrations/developer/EnvModeSwitch';
import { setUserProperty } from '@/integrations/firebase/firebaseService';
import { handlePushSetLoadAction, type PushKey } from '@/integrations/notificationSettings/permissionSlice';
import { tellSdk } from '@/platform/tellSdk';
import { SectionDivider } from '@/ui/layout/SectionDivider';
import { useLoadingOverlay } from '@/ui/overlays/screenLoading';
import { Toast } from '@/ui/overlays/Toast';

import { PushPermissionPopup, SmsOffConfirmPopup } from './pushPopups';
import { findDeviceId, useDevicePermission, usePushSwitchValues } from './pushSettingHooks';
import { PushSettingRow } from './PushSettingRow';
import { isUpToSystem, PUSH_KEYS, PUSH_SETTINGS } from './pushSettings';

export default function PushSettingScreen() {
  const dispatch = useAppDispatch();
  const isLoggedIn = useIsLoggedIn();
  const pushData = useAppSelector((state) => state.permission.pushData);
  const isOn = usePushSwitchValues();
  const devicePermission = useDevicePermission();
  const [popup, setPopup] = useState<'permission' | 'smsOff'>();
  const closePopup = () => setPopup(undefined);

  useLoadingOverlay(!isOn);
  useEffect(() => {
    logAction('view_notification_setting', '알림 설정 화면');
  }, []);

  async function toggle(targetKey: PushKey): Promise<void> {
    const deviceId = await findDeviceId();
    const direction = pushData?.[targetKey] === 'Y' ? 'OFF' : 'ON';
    const action = `${PUSH_SETTINGS[targetKey].title} ${direction}`;
    logAction('push_setting_click', action);
    tellSdk(() => setUserProperty(targetKey, direction));
    dispatch(handlePushSetLoadAction({ targetKey, deviceId }));
  }

  function press(key: PushKey): void {
    const { needsPermission, isMembersOnly } = PUSH_SETTINGS[key];
    if (isMembersOnly && !isLoggedIn) Toast.show('로그인 후 이용 가능합니다.');
    else if (isUpToSystem(key) || (needsPermission && !devicePermission)) setPopup('permission');
    else if (key === 'sms_recv_agree' && isOn?.(key)) setPopup('smsOff');
    else void toggle(key);
  }

  function openSystemSettings(): void {
    tellSdk(() => Linking.openSettings());
    closePopup();
  }

  function turnSmsOff(): void {
    void toggle('sms_recv_agree');
    closePopup();
  }

  if (!isOn) return <View style={styles.screen} />;
  return (
    <View style={styles.screen}>
      {PUSH_KEYS.map((key) => (
        <Fragment key={key}>
          {key === 'sms_recv_agree' && <SectionDivider />}
          <PushSettingRow
            title={PUSH_SETTINGS[key].title}
            content={PUSH_SETTINGS[key].content}
            value={isOn(key)}
            borderLineEnabled={key === 'all_recv_push' || key === 'sms_recv_agree'}
            onPressSwitchBtn={() => press(key)}
          />
        </Fragment>
      ))}
      <EnvModeSwitch />
      <PushPermissionPopup
        isShow={popup === 'permission'}
        handleClose={closePopup}
        handleAccess={openSystemSettings}
      />
      <SmsOffConfirmPopup isShow={popup === 'smsOff'} handleClose={closePopup} handleAccess={turnSmsOff} />
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: Colors.base.white } });
