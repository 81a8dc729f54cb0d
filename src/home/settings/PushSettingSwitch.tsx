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

/** Resolves when the server has taken it, or the member was told that it has not. */
async function toggleSetting(targetKey: PushSettingKey): Promise<void> {
  const deviceId = await findDeviceId();
  const { dispatch, getState } = getStore();
  const direction = getState().permission.pushData?.[targetKey] === 'Y' ? 'OFF' : 'ON';
  logAction('push_setting_click', `${PUSH_SETTING_ROWS[targetKey].title} ${direction}`);
  callSdk(() => setUserProperty(targetKey, direction));
  await new Promise<void>((onDone) => dispatch(handlePushSetLoadAction({ targetKey, deviceId, onDone })));
}

type Props = {
  settingKey: PushSettingKey;
  isOn: boolean;
  /** Whether the system allows notifications. */
  devicePermission: boolean;
  onPermissionNeeded: () => void;
};

/** One kind of notices. Its switch moves when the server has agreed. */
export function PushSettingSwitch({ settingKey, isOn, devicePermission, onPermissionNeeded }: Props) {
  const isLoggedIn = useIsLoggedIn();
  const { isSending, send: toggle } = useSending(() => toggleSetting(settingKey));
  const [isSmsOffAsked, setIsSmsOffAsked] = useState(false);
  const closePopup = () => setIsSmsOffAsked(false);
  const { title, content, needsPermission, isMembersOnly } = PUSH_SETTING_ROWS[settingKey];

  function handleSwitchPress(): void {
    if (isMembersOnly && !isLoggedIn) Toast.show('로그인 후 이용 가능합니다.');
    else if (isControlledBySystem(settingKey) || (needsPermission && !devicePermission)) onPermissionNeeded();
    else if (settingKey === 'sms_recv_agree' && isOn) setIsSmsOffAsked(true);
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
      <SmsOffConfirmPopup isShow={isSmsOffAsked} handleClose={closePopup} handleAccess={turnSmsOff} />
    </>
  );
}
