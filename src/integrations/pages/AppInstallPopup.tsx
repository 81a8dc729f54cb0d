import { useEffect } from 'react';
import { View } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { settings } from '@/core/config/settings';
import { ModalBody, ModalTitle } from '@/ui/modals/ModalBlocks';
import { Typography } from '@/ui/text/Typography';

import { openExternalLink } from './openOutside';
import { PagePopupButtons } from './PagePopupButtons';

type Props = {
  /** Where the popup is shown. Each location has its own install link. */
  location: keyof typeof settings.installLinks;
  /** Called by the left button, to close the popup. */
  handleLeftPress: () => void;
  /** Name of the hosted page in analytics. */
  eventTitle?: string;
};

/**
 * The content of a modal on the mobile website. It asks the visitor to install the app, which a hosted page requires.
 */
export function AppInstallPopup({ location, handleLeftPress, eventTitle }: Props) {
  useEffect(() => {
    if (!eventTitle) return;
    sendLogEvent(
      { braze: `view_web_install_popup_${eventTitle}` },
      { braze: { action: '모바일웹 앱 인스톨 팝업' } },
    );
  }, [eventTitle]);

  return (
    <View>
      <ModalTitle title="안내" />
      <ModalBody>
        <Typography.P13>이벤트 서비스는 카브린 앱을 통해 이용하실 수 있습니다.</Typography.P13>
      </ModalBody>
      <PagePopupButtons
        eventTitle={eventTitle}
        leftButton={{
          onPress: handleLeftPress,
          event: 'web_install_cancel_click',
          action: '모바일웹 팝업 안할래요',
        }}
        rightText="앱 다운받기"
        rightButton={{
          onPress: () => openExternalLink(settings.installLinks[location]),
          event: 'web_install_ok_click',
          action: '모바일웹 팝업 앱 다운받기',
        }}
      />
    </View>
  );
}
