import { settings } from '@/core/config/settings';
import { Colors } from '@/core/theme';
import { openExternalLink } from '@/integrations/pages/openOutside';
import { ConfirmButtonBar, ModalBody, ModalTitle } from '@/ui/modals/ModalBlocks';
import { Typography } from '@/ui/text/Typography';

/** The content of a modal that offers to download the app. The web shows it in place of the estimate calculator. */
export const AppDownloadPrompt = ({ handleClose }: { handleClose: () => void }) => (
  <>
    <ModalTitle title="견적 계산기" />
    <ModalBody>
      <Typography.P14 color={Colors.base.grey800}>
        카브린 앱을 통해 구매 조건별 상세한 차량 견적을 계산해 볼 수 있습니다.
      </Typography.P14>
    </ModalBody>
    <ConfirmButtonBar
      leftText="다음에 할래요"
      rightText="카브린 앱 다운받기"
      handleLeftPress={handleClose}
      handleRightPress={() => openExternalLink(settings.appDownloadLinks.estimate)}
    />
  </>
);
