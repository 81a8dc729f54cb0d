import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import { logAction, logToAirbridgeAndBraze } from '@/core/analytics/logAction';
import { getRefusal } from '@/core/api/requestFailure';
import { navigate } from '@/core/navigation/navigation';
import { CAFE, CAFE_CREATE } from '@/core/navigation/routeNames';
import { Colors } from '@/core/theme';
import { ModalBody } from '@/ui/modals/ModalBlocks';
import { Popup } from '@/ui/overlays/Popup';
import { Toast } from '@/ui/overlays/Toast';
import { Typography } from '@/ui/text/Typography';

import { useCheckCafeLimit } from '../cafeQueries';
import { CAFE_LIMIT_POPUP } from '../cafeTexts';
import { CAFE_ERROR } from '../types';

const RULES = [
  [
    '1. 건강한 커뮤니티 문화를 만들어 주세요.',
    '• 만들어진 카페의 게시물 관리 의무와 권리는 방장에게 있습니다.',
  ],
  [
    '2. 아래의 경우, 카페가 폐쇄되거나, 방장 권한이 박탈될 수 있습니다.',
    '• 커뮤니티 이용규칙에 어긋나는 주제의 카페를 생성한 경우',
    '• 방장이 커뮤니티 이용규칙을 어길 경우',
    '• 커뮤니티 이용규칙에 어긋나는 게시글이 삭제되지 않을 경우',
  ],
  ['3. 카페는 최대 5개까지 운영할 수 있습니다.'],
];

/** Opens a dialog with the rules for new cafes. Its right button opens the form for a new cafe. */
export const openCafeCreateNotice = () =>
  Popup.show({
    title: '카페 만들기 유의사항',
    contents: () => <CafeCreateNotice />,
    leftButtonTitle: '취소',
    leftButtonPressed: () => logAction('cafe_create_popup_cancel_click', '팝업 뒤로가기 클릭'),
    rightButtonTitle: '카페 만들기',
    rightButtonPressed: () => {
      navigate(CAFE, { screen: CAFE_CREATE, params: { mode: 'create' } });
      logToAirbridgeAndBraze('cafe_create_popup_confirm_click', { action: '팝업 만들기 클릭' });
    },
  });

/** The rules for new cafes. While the user reads them, the server checks if the user may create another cafe. */
function CafeCreateNotice() {
  const { error: failure } = useCheckCafeLimit();
  useEffect(() => logAction('view_cafe_create_popup', '카페 만들기 팝업'), []);

  useEffect(() => {
    if (!failure) return;
    const hasTooManyCafes = getRefusal(failure)?.data?.error_code === CAFE_ERROR.TOO_MANY_CAFES;
    if (hasTooManyCafes) {
      // Replace the dialog with the rules by one that explains the limit.
      Popup.close();
      Popup.show(CAFE_LIMIT_POPUP);
    } else {
      Toast.show('에러가 발생했습니다');
    }
  }, [failure]);

  if (failure) return null;
  return (
    <View style={styles.body}>
      <ModalBody>
        {RULES.map(([rule, ...cases]) => (
          <View key={rule} style={styles.rule}>
            <Typography.D14>{rule}</Typography.D14>
            {cases.map((text) => (
              <Typography.P12 key={text} color={Colors.base.grey600} style={styles.case}>
                {text}
              </Typography.P12>
            ))}
          </View>
        ))}
      </ModalBody>
    </View>
  );
}

const styles = StyleSheet.create({
  // The dialog and `ModalBody` both have a padding. This margin removes that of the dialog.
  body: { marginHorizontal: -30 },
  rule: { marginTop: 10, gap: 2 },
  case: { marginLeft: 8 },
});
