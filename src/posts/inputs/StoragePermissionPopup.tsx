import { Linking, View } from 'react-native';

import { ConfirmButtonBar, ModalBody, ModalTitle } from '@/ui/modals/ModalBlocks';
import { Typography } from '@/ui/text/Typography';

type Props = { handleLeftPress: (isShown: false) => void };

/**
 * Shown if the app may not read the photos. Opens the phone's settings, where the user can allow it. iOS itself asks
 * the user only once. Render this in a `CenterModal`, and close the modal in `handleLeftPress`.
 */
export function StoragePermissionPopup({ handleLeftPress }: Props) {
  function openSettings(): void {
    // If the settings don't open, the user can tap the photo button again, and this dialog returns.
    Linking.openSettings().catch(() => undefined);
    handleLeftPress(false);
  }

  return (
    <View>
      <ModalTitle title="저장공간 접근 권한 요청" />
      <ModalBody>
        <Typography.P12>사진을 첨부하시려면 저장공간 접근 권한이 필요합니다.</Typography.P12>
      </ModalBody>
      <ConfirmButtonBar
        leftText="취소"
        rightText="확인"
        handleLeftPress={() => handleLeftPress(false)}
        handleRightPress={openSettings}
      />
    </View>
  );
}
