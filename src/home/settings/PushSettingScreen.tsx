import { useEffect, useState } from 'react';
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

const PUSH_SETTING_TITLES: Record<PushKey, string> = {
  all_recv_push: '카브린 소식',
  recent_car_push: '신차 등록',
  comment_push: '활동',
  favorite_car_push: '관심 차량',
  sms_recv_agree: 'SMS 알림',
};

const NEED_PERMISSIONS: PushKey[] = ['all_recv_push', 'favorite_car_push', 'comment_push', 'recent_car_push'];
const MEMBERS_ONLY: PushKey[] = ['comment_push', 'favorite_car_push', 'sms_recv_agree'];

export default function PushSettingScreen() {
  const dispatch = useAppDispatch();
  const isLoggedIn = useIsLoggedIn();
  const pushData = useAppSelector((state) => state.permission.pushData);
  const values = usePushSwitchValues();
  const devicePermission = useDevicePermission();
  const [popup, setPopup] = useState<'permission' | 'smsOff'>();
  const closePopup = () => setPopup(undefined);

  useLoadingOverlay(!values);
  useEffect(() => {
    logAction('view_notification_setting', '알림 설정 화면');
  }, []);

  async function toggle(targetKey: PushKey): Promise<void> {
    const deviceId = await findDeviceId();
    const direction = pushData?.[targetKey] === 'Y' ? 'OFF' : 'ON';
    const action = `${PUSH_SETTING_TITLES[targetKey]} ${direction}`;
    logAction('push_setting_click', action);
    tellSdk(() => setUserProperty(targetKey, direction));
    dispatch(handlePushSetLoadAction({ targetKey, deviceId }));
  }

  function press(key: PushKey): void {
    // The service's own news follow the system's permission alone.
    const isUpToSystem = key === 'all_recv_push' || (NEED_PERMISSIONS.includes(key) && !devicePermission);
    if (MEMBERS_ONLY.includes(key) && !isLoggedIn) Toast.show('로그인 후 이용 가능합니다.');
    else if (isUpToSystem) setPopup('permission');
    else if (key === 'sms_recv_agree' && values?.smsRecvAgress) setPopup('smsOff');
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

  const row = (key: PushKey, content: string, value: boolean) => ({
    title: PUSH_SETTING_TITLES[key],
    content,
    value,
    onPressSwitchBtn: () => press(key),
  });

  if (!values) return <View style={styles.screen} />;
  return (
    <View style={styles.screen}>
      <PushSettingRow
        {...row('all_recv_push', '카브린 공지, 광고 푸시 등', devicePermission)}
        borderLineEnabled
      />
      <PushSettingRow {...row('recent_car_push', '매월 실거래가, 신규 출시 차량', values.recentCarPush)} />
      <PushSettingRow {...row('comment_push', '관심글, 댓글, 대댓글 등', values.commentPush)} />
      <PushSettingRow
        {...row('favorite_car_push', '매월 실거래가, 관련 커뮤니티 글 등', values.favoriteCarPush)}
      />
      <SectionDivider />
      <PushSettingRow
        {...row('sms_recv_agree', '핫딜, 이벤트 안내', values.smsRecvAgress)}
        borderLineEnabled
      />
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
