import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';

import { DEFAULT_IMAGE_URL } from '@/core/config/constants';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { SHARED_KEYS, storage } from '@/core/state/storage';
import { DeviceCodeInput, type DeviceCodeHandle } from '@/integrations/developer/DeviceCodeInput';
import { Popup } from '@/ui/overlays/Popup';
import { CachedImage } from '@/ui/pictures/images';

const DEVICE_CODE = SHARED_KEYS.deviceCode;
const MIN_CODE_LENGTH = 6;
const PRESSES_TO_OPEN = 3;

/** Shows a popup that says if the code was accepted. `picture` is the name of the picture's file. */
function showCodeResult(description: string, picture: string, rightButtonTitle: string): void {
  const source = { uri: `${DEFAULT_IMAGE_URL}ads/easteregg/${picture}.png` };
  Popup.show({
    title: '확인 결과',
    description,
    contents: () => <CachedImage source={source} resizeMode="contain" style={styles.picture} />,
    rightButtonTitle,
  });
}

/**
 * A hidden dialog in which a member can enter a code. All later requests contain the code. Call `handleLongPress` for
 * each long press: the third one opens the dialog.
 */
export function useDeviceCodeDialog() {
  const isLoggedIn = useIsLoggedIn();
  const [longPressCount, setLongPressCount] = useState(0);
  const [currentCode, setCurrentCode] = useState('');

  useEffect(() => {
    void storage.getItem(DEVICE_CODE).then((code) => {
      if (code && code.length >= MIN_CODE_LENGTH) setCurrentCode(code);
    });
  }, []);

  async function submitCode(code: string): Promise<void> {
    setLongPressCount(0);
    if (code.length < MIN_CODE_LENGTH)
      return showCodeResult('당신은 VIP가 아니야..👿', 'naga', '터덜터덜 돌아가기');
    await storage.setItem(DEVICE_CODE, code);
    setCurrentCode(code);
    showCodeResult('안녕하세요 VIP님, VIP 전용 기능을 활성화합니다', 'vip', '룰루랄라~😎');
  }

  function showCodeDialog(): void {
    // The popup unmounts before it calls `rightButtonPressed`. An ordinary ref would be null then, so remember
    // the input in a variable.
    let input: DeviceCodeHandle | undefined;
    const storeInput = (mountedInput: DeviceCodeHandle | null) => {
      if (mountedInput) input = mountedInput;
    };
    Popup.show({
      title: '카브린 VIP 확인',
      description: `당신이 카브린 VIP가 맞는지 확인합니다. 코드를 입력해주세요 \n\n 현재 코드 : ${currentCode}`,
      contents: () => <DeviceCodeInput ref={storeInput} />,
      leftButtonTitle: '취소',
      leftButtonPressed: () => setLongPressCount(0),
      rightButtonTitle: '입력하기',
      rightButtonPressed: () => void submitCode(input?.getCode() ?? ''),
    });
  }

  function handleLongPress(): void {
    const newCount = longPressCount + 1;
    setLongPressCount(newCount);
    if (isLoggedIn && newCount >= PRESSES_TO_OPEN) showCodeDialog();
  }

  return { longPressCount, handleLongPress };
}

const styles = StyleSheet.create({ picture: { width: '100%', height: 100, marginTop: 10 } });
