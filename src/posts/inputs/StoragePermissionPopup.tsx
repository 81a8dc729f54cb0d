import { Linking, View } from 'react-native';

import { ConfirmButtonBar, ModalBody, ModalTitle } from '@/ui/modals/ModalBlocks';
import { Typography } from '@/ui/text/Typography';

type Props = { handleLeftPress: (isShown: false) => void };

/** For a `CenterModal`. iOS asks for the photos only once: after a refusal the way leads through the settings. */
export function StoragePermissionPopup({ handleLeftPress }: Props) {
  function openSettings(): void {
    // If they do not open, the next tap on the photo button brings this dialog again.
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
