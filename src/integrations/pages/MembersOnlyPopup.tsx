import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { openLogin, RETURN_TO_OPENER } from '@/core/navigation/navigation';
import { Colors } from '@/core/theme';
import { useModalTitleId } from '@/ui/modals/ModalLayer';
import { Typography } from '@/ui/text/Typography';

import { PagePopupButtons } from './PagePopupButtons';

type Props = {
  /** Called by both buttons, to close the popup. */
  handleLeftPress: () => void;
  /** Name of the hosted page in analytics. */
  eventTitle?: string;
  /** The route that opens after the login. By default the user returns to the hosted page. */
  routeName?: string;
};

/** The content of a modal that asks a guest to sign in, because a hosted page is only for members. */
export function MembersOnlyPopup({ handleLeftPress, eventTitle, routeName = RETURN_TO_OPENER }: Props) {
  useEffect(() => {
    sendLogEvent({ braze: 'view_not_logged_popup' }, { braze: { action: '모바일 웹 유저 팝업' } });
  }, []);

  return (
    <View>
      <View style={styles.notice}>
        <Typography.P16 nativeID={useModalTitleId()} isBold style={styles.text}>
          {'이벤트 서비스는 카브린 회원에게\n 제공되는 혜택입니다.'}
        </Typography.P16>
      </View>
      <PagePopupButtons
        eventTitle={eventTitle}
        leftButton={{
          onPress: handleLeftPress,
          event: 'not_logged_cancel_click',
          action: '비로그인 팝업 확인 클릭',
        }}
        rightText="로그인"
        rightButton={{
          onPress: () => {
            handleLeftPress();
            openLogin({ from: eventTitle, routeName });
          },
          event: 'not_logged_login_click',
          action: '비로그인 팝업 로그인 클릭',
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  notice: {
    height: 132,
    paddingHorizontal: 20,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.base.white,
  },
  text: { textAlign: 'center' },
});
