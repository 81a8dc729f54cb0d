import { Fragment, useEffect, useState } from 'react';
import { Linking, StyleSheet, View } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { EnvModeSwitch } from '@/integrations/developer/EnvModeSwitch';
import { tellSdk } from '@/platform/tellSdk';
import { NotLoaded } from '@/ui/layout/NotLoaded';
import { SectionDivider } from '@/ui/layout/SectionDivider';
import { useLoadingOverlay } from '@/ui/overlays/screenLoading';

import { PushPermissionPopup } from './pushPopups';
import { loadPushSettings, useDevicePermission, usePushSwitchValues } from './pushSettingHooks';
import { PUSH_KEYS } from './pushSettings';
import { PushSettingSwitch } from './PushSettingSwitch';

export default function PushSettingScreen() {
  const isOn = usePushSwitchValues();
  const devicePermission = useDevicePermission();
  const hasFailed = useAppSelector(({ permission }) => permission.pushError !== null);
  const [isPermissionAsked, setIsPermissionAsked] = useState(false);
  const closePopup = () => setIsPermissionAsked(false);

  useLoadingOverlay(!isOn && !hasFailed);
  useEffect(() => {
    logAction('view_notification_setting', '알림 설정 화면');
  }, []);

  function openSystemSettings(): void {
    tellSdk(() => Linking.openSettings());
    closePopup();
  }

  if (!isOn) {
    return (
      <View style={styles.screen}>
        <NotLoaded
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
            isOn={isOn(key)}
            devicePermission={devicePermission}
            onPermissionNeeded={() => setIsPermissionAsked(true)}
          />
        </Fragment>
      ))}
      <EnvModeSwitch />
      <PushPermissionPopup
        isShow={isPermissionAsked}
        handleClose={closePopup}
        handleAccess={openSystemSettings}
      />
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: Colors.base.white } });
