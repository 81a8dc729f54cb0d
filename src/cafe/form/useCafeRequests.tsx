import { useNavigation, useRoute } from '@react-navigation/native';
import { StyleSheet, View } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { logAction, logToAirbridgeAndBraze } from '@/core/analytics/logAction';
import { getRefusal } from '@/core/api/requestFailure';
import { CAFE, CAFE_DETAIL } from '@/core/navigation/routeNames';
import { findSendingScreen } from '@/core/navigation/sendingScreen';
import { getStore } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { postChangeAction } from '@/posts/postChange';
import { Popup } from '@/ui/overlays/Popup';
import { Toast } from '@/ui/overlays/Toast';
import { useSending } from '@/ui/overlays/useSending';
import { Typography } from '@/ui/text/Typography';

import { newCafeMark } from './useCafeForm';
import { refreshCafeLists } from '../cafeLists';
import { GENERIC_FAILURE, CAFE_LIMIT_POPUP } from '../cafeTexts';
import { reloadCafe } from '../reloadCafe';
import { changeCafe, closeCafe, createCafe, reopenCafe } from '../sentCafe';
import { CAFE_ERROR, type CafeCreateForm } from '../types';
import { useLeaveScreen } from '../useLeaveScreen';

const imageOf = ({ uploadedImageId }: CafeCreateForm) =>
  uploadedImageId ? { id_image: uploadedImageId } : {};

function useNameLeft() {
  const navigation = useNavigation();
  return () => !navigation.isFocused() && '카페';
}

export function useCreateCafe() {
  const { key } = useRoute();
  function showCafe(forumId: number): void {
    findSendingScreen(({ state }) => !!state?.routes.some((route) => route.key === key))?.replaceWith(CAFE, {
      screen: CAFE_DETAIL,
      params: { forumId },
    });
    refreshCafeLists();
  }

  async function create(form: CafeCreateForm): Promise<void> {
    const { confirmedTitle: title, description, permission: enable_user } = form;
    const cafe = { title, description, enable_user, ...imageOf(form) };
    try {
      showCafe(await createCafe(cafe, newCafeMark()));
      sendLogEvent({ braze: 'create_forum_complete' }, { braze: { created: new Date().toISOString() } });
      Toast.show('카페가 만들어졌습니다.');
      logToAirbridgeAndBraze('cafe_create_create_click', { action: '카페 만들기 클릭' });
    } catch (failure) {
      if (getRefusal(failure)?.data?.error_code !== CAFE_ERROR.TOO_MANY_CAFES) throw failure;
      Popup.show(CAFE_LIMIT_POPUP);
    }
  }

  const earlier = { itemLabel: '카페가', openFound: showCafe };
  const { isSending, send } = useSending(create, GENERIC_FAILURE, earlier, useNameLeft());
  return { isCreating: isSending, createCafe: send, earlier };
}

/** What the owner does to the cafe whose page lies below the form. */
export function useManageCafe() {
  const { backToCafe, backPastCafe } = useLeaveScreen();
  const nameLeft = useNameLeft();
  const { isSending, send } = useSending(
    (change: () => Promise<void>) => change().then(() => refreshCafeLists()),
    GENERIC_FAILURE,
    undefined,
    nameLeft,
  );

  function finish(forumId: number, message: string): void {
    // Another one may have been opened meanwhile.
    if (getStore().getState().forum.forumInfoData.id === forumId) reloadCafe(forumId);
    Toast.show(message);
    backToCafe();
  }

  const saveCafe = (forumId: number, form: CafeCreateForm) =>
    send(async () => {
      const { confirmedTitle: title, description } = form;
      await changeCafe(forumId, {
        ...(title && { title }),
        ...(description && { description }),
        ...imageOf(form),
      });
      // Posts show the name of their cafe.
      getStore().dispatch(postChangeAction({}));
      finish(forumId, '카페 정보가 수정되었습니다.');
      logAction('cafe_manage_edit_click', '카페 수정하기 클릭');
    });

  const close = (forumId: number) =>
    send(async () => {
      const isDeleted = await closeCafe(forumId);
      logAction('cafe_delete_popup_confirm_click', '폐쇄하기 확인');
      if (!isDeleted) return finish(forumId, '카페 폐쇄 신청이 완료되었습니다.');
      Toast.show('카페가 삭제되었습니다.');
      backPastCafe();
    });

  function askToClose(forumId: number): void {
    logAction('cafe_manage_delete_click', '폐쇄하기 클릭');
    logAction('view_cafe_delete_popup', '폐쇄하기 팝업');
    Popup.show({
      title: '카페를 폐쇄하시겠습니까?',
      contents: () => <ClosingTerms />,
      leftButtonTitle: '취소',
      rightButtonTitle: '폐쇄하기',
      rightButtonPressed: () => close(forumId),
    });
  }

  async function cancelClosure(forumId: number): Promise<void> {
    try {
      await reopenCafe(forumId);
      refreshCafeLists();
      finish(forumId, '카페 폐쇄가 취소되었습니다.');
    } finally {
      logAction('cafe_cancel_delete_popup_confirm_click', '폐쇄 취소하기 확인');
    }
  }
  const { isSending: isReopening, send: reopen } = useSending(
    cancelClosure,
    '에러가 발생했습니다',
    undefined,
    nameLeft,
  );

  function askToReopen(forumId: number): void {
    logAction('cafe_manage_cancel_delete_click', '폐쇄 취소하기 클릭');
    logAction('view_cafe_cancel_delete_popup', '폐쇄 취소하기 팝업');
    Popup.show({
      description: '카페 폐쇄를 취소하시겠습니까?',
      leftButtonTitle: '취소',
      leftButtonPressed: () => logAction('cafe_cancel_delete_popup_cancel_click', '폐쇄 취소하기 취소'),
      rightButtonTitle: '취소하기',
      rightButtonPressed: () => reopen(forumId),
    });
  }

  return { isSending: isSending || isReopening, saveCafe, askToClose, askToReopen };
}

const ClosingTerms = () => (
  <View style={styles.terms}>
    <Typography.P12 color={Colors.base.grey800}>
      {'게시물이 없는 카페는 카페 자체가 삭제되며, 복원이 불가합니다.\n'}
    </Typography.P12>
    <Typography.P12 color={Colors.base.grey800}>
      {
        '게시물이 있는 카페는 7일의 보류 기간이 있습니다. 보류 기간동안 폐쇄 취소가 가능하며, 카페가 폐쇄되면 새로운 게시글/댓글 작성이 불가합니다.'
      }
    </Typography.P12>
  </View>
);

const styles = StyleSheet.create({ terms: { gap: 8, paddingBottom: 20 } });
