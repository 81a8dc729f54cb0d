import { useState } from 'react';

import { logAction } from '@/core/analytics/logAction';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { getStore } from '@/core/state/store';
import { setUserProperty } from '@/integrations/firebase/firebaseService';
import {
  handlePushSetLoadAction,
  type PushSettingKey,
} from '@/integrations/notificationSettings/permissionSlice';
import { SmsOffConfirmPopup } from '@/integrations/notificationSettings/pushPopups';
import { callSdk } from '@/platform/callSdk';
import { Toast } from '@/ui/overlays/Toast';
import { useSending } from '@/ui/overlays/useSending';

import { findDeviceId } from './pushSettingHooks';
import { PushSettingRow } from './PushSettingRow';
import { isControlledBySystem, PUSH_SETTING_ROWS } from './pushSettings';

/** Switches one kind of notification on or off on the server. */
async function togglePushSetting(targetKey: PushSettingKey): Promise<void> {
  const deviceId = await findDeviceId();
  const { dispatch, getState } = getStore();
  const newValue = getState().permission.pushData?.[targetKey] === 'Y' ? 'OFF' : 'ON';
  logAction('push_setting_click', `${PUSH_SETTING_ROWS[targetKey].title} ${newValue}`);
  callSdk(() => setUserProperty(targetKey, newValue));
  // Wait for the end of the request. The saga calls `onDone` also after a failure.
  await new Promise<void>((onDone) => dispatch(handlePushSetLoadAction({ targetKey, deviceId, onDone })));
}

type Props = {
  settingKey: PushSettingKey;
  isOn: boolean;
  /** True if the user allows notifications of this app in the settings of the phone. */
  hasNotificationPermission: boolean;
  onPermissionNeeded: () => void;
};

/** The switch for one kind of notification. It changes when the server has stored the new value. */
export function PushSettingSwitch({
  settingKey,
  isOn,
  hasNotificationPermission,
  onPermissionNeeded,
}: Props) {
  const isLoggedIn = useIsLoggedIn();
  const { isSending, send: toggle } = useSending(() => togglePushSetting(settingKey));
  const [isSmsPopupShown, setIsSmsPopupShown] = useState(false);
  const closePopup = () => setIsSmsPopupShown(false);
  const { title, content, needsPermission, isMembersOnly } = PUSH_SETTING_ROWS[settingKey];

  /** Changes the setting at once, or first shows what the user has to do or to confirm. */
  function handleSwitchPress(): void {
    const needsLogin = isMembersOnly && !isLoggedIn;
    const needsPhoneSettings =
      isControlledBySystem(settingKey) || (needsPermission && !hasNotificationPermission);
    const turnsSmsOff = settingKey === 'sms_recv_agree' && isOn;
    if (needsLogin) Toast.show('로그인 후 이용 가능합니다.');
    else if (needsPhoneSettings) onPermissionNeeded();
    else if (turnsSmsOff) setIsSmsPopupShown(true);
    else toggle();
  }

  function turnSmsOff(): void {
    toggle();
    closePopup();
  }

  return (
    <>
      <PushSettingRow
        title={title}
        content={content}
        value={isOn}
        isBusy={isSending}
        borderLineEnabled={settingKey === 'all_recv_push' || settingKey === 'sms_recv_agree'}
        onPressSwitchBtn={handleSwitchPress}
      />
      <SmsOffConfirmPopup isShow={isSmsPopupShown} handleClose={closePopup} handleAccess={turnSmsOff} />
    </>
  );
}
