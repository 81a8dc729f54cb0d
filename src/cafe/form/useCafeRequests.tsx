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

import { createNewCafeMark } from './useCafeForm';
import { changeCafe, closeCafe, createCafe, reopenCafe } from '../cafeChanges';
import { refreshCafeLists } from '../cafeLists';
import { GENERIC_FAILURE, CAFE_LIMIT_POPUP } from '../cafeTexts';
import { reloadCafe } from '../reloadCafe';
import { CAFE_ERROR, type CafeCreateForm } from '../types';
import { useLeaveScreen } from '../useLeaveScreen';

/** The field for the new picture in a request. Without a new picture, the request has no such field. */
const toImageField = ({ uploadedImageId }: CafeCreateForm) =>
  uploadedImageId ? { id_image: uploadedImageId } : {};

/** For `useSending`: if a request fails after the user has left the form, the toast says that it was about a cafe. */
function useLabelAfterLeaving() {
  const navigation = useNavigation();
  return () => !navigation.isFocused() && '카페';
}

/** Sends the form of a new cafe, and opens the page of that cafe in place of the form. */
export function useCreateCafe() {
  const { key } = useRoute();

  function replaceFormByCafe(forumId: number): void {
    const form = findSendingScreen(({ state }) => !!state?.routes.some((route) => route.key === key));
    form?.replaceWith(CAFE, { screen: CAFE_DETAIL, params: { forumId } });
    refreshCafeLists();
  }

  async function create(form: CafeCreateForm): Promise<void> {
    const { confirmedTitle: title, description, permission: enable_user } = form;
    const cafe = { title, description, enable_user, ...toImageField(form) };
    try {
      replaceFormByCafe(await createCafe(cafe, createNewCafeMark()));
      sendLogEvent({ braze: 'create_forum_complete' }, { braze: { created: new Date().toISOString() } });
      Toast.show('카페가 만들어졌습니다.');
      logToAirbridgeAndBraze('cafe_create_create_click', { action: '카페 만들기 클릭' });
    } catch (failure) {
      const hasTooManyCafes = getRefusal(failure)?.data?.error_code === CAFE_ERROR.TOO_MANY_CAFES;
      if (!hasTooManyCafes) throw failure;
      Popup.show(CAFE_LIMIT_POPUP);
    }
  }

  const resendDialog = { itemLabel: '카페가', openFound: replaceFormByCafe };
  const { isSending, send } = useSending(create, GENERIC_FAILURE, resendDialog, useLabelAfterLeaving());
  return { isCreating: isSending, createCafe: send, resendDialog };
}

/** Lets the owner edit, close and reopen a cafe. The cafe's page is below the form. */
export function useManageCafe() {
  const { closeForm, closeFormAndCafe } = useLeaveScreen();
  const getLabelAfterLeaving = useLabelAfterLeaving();
  const { isSending, send } = useSending(
    (change: () => Promise<void>) => change().then(() => refreshCafeLists()),
    GENERIC_FAILURE,
    undefined,
    getLabelAfterLeaving,
  );

  function returnToCafe(forumId: number, message: string): void {
    // While the request was running, the user may have opened another cafe. That one needs no reload.
    const isCafeOpen = getStore().getState().forum.forumInfoData.id === forumId;
    if (isCafeOpen) reloadCafe(forumId);
    Toast.show(message);
    closeForm();
  }

  const saveCafe = (forumId: number, form: CafeCreateForm) =>
    send(async () => {
      const { confirmedTitle: title, description } = form;
      await changeCafe(forumId, {
        ...(title && { title }),
        ...(description && { description }),
        ...toImageField(form),
      });
      // Posts show the name of their cafe, so refresh the lists of posts as well.
      getStore().dispatch(postChangeAction({}));
      returnToCafe(forumId, '카페 정보가 수정되었습니다.');
      logAction('cafe_manage_edit_click', '카페 수정하기 클릭');
    });

  const close = (forumId: number) =>
    send(async () => {
      const isDeleted = await closeCafe(forumId);
      logAction('cafe_delete_popup_confirm_click', '폐쇄하기 확인');
      if (!isDeleted) return returnToCafe(forumId, '카페 폐쇄 신청이 완료되었습니다.');
      Toast.show('카페가 삭제되었습니다.');
      closeFormAndCafe();
    });

  function openCloseDialog(forumId: number): void {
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
      returnToCafe(forumId, '카페 폐쇄가 취소되었습니다.');
    } finally {
      logAction('cafe_cancel_delete_popup_confirm_click', '폐쇄 취소하기 확인');
    }
  }
  const { isSending: isReopening, send: reopen } = useSending(
    cancelClosure,
    '에러가 발생했습니다',
    undefined,
    getLabelAfterLeaving,
  );

  function openReopenDialog(forumId: number): void {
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

  return { isSending: isSending || isReopening, saveCafe, openCloseDialog, openReopenDialog };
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
