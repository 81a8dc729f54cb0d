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

import { getNewCafeMarkStorage } from './useCafeForm';
import { changeCafe, closeCafe, createCafe, reopenCafe } from '../cafeChanges';
import { refreshCafeLists } from '../cafeLists';
import { GENERIC_FAILURE, CAFE_LIMIT_POPUP } from '../cafeTexts';
import { reloadCafe } from '../reloadCafe';
import { CAFE_ERROR, type CafeCreateForm } from '../types';
import { useCloseForm } from '../useCloseForm';

/** Returns the field with the new picture for a request. Returns no field if the user has not picked a new picture. */
const toImageField = ({ uploadedImageId }: CafeCreateForm) =>
  uploadedImageId ? { id_image: uploadedImageId } : {};

/**
 * Returns a function for `useSending`. If a request fails after the user has left the form, the error message then
 * begins with "카페" (cafe), so that the user knows what has failed.
 */
function useErrorLabelAfterLeaving() {
  const navigation = useNavigation();
  return () => {
    const hasLeftForm = !navigation.isFocused();
    return hasLeftForm && '카페';
  };
}

/** Creates the cafe that the user has described in the form, and opens its page. */
export function useCreateCafe() {
  const { key: formKey } = useRoute();

  /** Opens the page of the new cafe in place of the form, unless the user has closed the form. */
  function replaceFormWithCafePage(forumId: number): void {
    // All cafe screens are inside a navigator of their own. Find the navigator that contains the form.
    const cafeNavigator = findSendingScreen(
      ({ state }) => !!state?.routes.some(({ key }) => key === formKey),
    );
    cafeNavigator?.replaceWith(CAFE, { screen: CAFE_DETAIL, params: { forumId } });
    refreshCafeLists();
  }

  /** Opens the cafe that an earlier request has created, although its answer was lost. */
  function openFoundCafe(forumId: number): void {
    // The outcome of that request is known now. So the app must not ask about it when the user creates another cafe.
    void getNewCafeMarkStorage().write(null);
    replaceFormWithCafePage(forumId);
  }

  async function createAndOpenCafe(form: CafeCreateForm): Promise<void> {
    const cafe = {
      title: form.confirmedTitle,
      description: form.description,
      enable_user: form.permission,
      ...toImageField(form),
    };
    try {
      const newCafeId = await createCafe(cafe, getNewCafeMarkStorage());
      replaceFormWithCafePage(newCafeId);
      sendLogEvent({ braze: 'create_forum_complete' }, { braze: { created: new Date().toISOString() } });
      Toast.show('카페가 만들어졌습니다.');
      logToAirbridgeAndBraze('cafe_create_create_click', { action: '카페 만들기 클릭' });
    } catch (failure) {
      const hasTooManyCafes = getRefusal(failure)?.data?.error_code === CAFE_ERROR.TOO_MANY_CAFES;
      if (!hasTooManyCafes) throw failure;
      Popup.show(CAFE_LIMIT_POPUP);
    }
  }

  const { isSending, send } = useSending(
    createAndOpenCafe,
    GENERIC_FAILURE,
    { item: 'cafe', openFound: openFoundCafe },
    useErrorLabelAfterLeaving(),
  );
  return { isCreating: isSending, createCafe: send, openFoundCafe };
}

/** Sends the changes that the owner of a cafe can make. The page of the cafe is open below the form. */
export function useManageCafe() {
  const { closeForm, closeFormAndCafe } = useCloseForm();
  const getLabelAfterLeaving = useErrorLabelAfterLeaving();
  const noResendDialog = undefined;
  const { isSending, send: sendAndRefreshLists } = useSending(
    (change: () => Promise<void>) => change().then(() => refreshCafeLists()),
    GENERIC_FAILURE,
    noResendDialog,
    getLabelAfterLeaving,
  );

  /** After a change, closes the form and shows the page of the cafe with its new data. */
  function returnToCafe(forumId: number, message: string): void {
    // If the user has opened another cafe during the request, don't reload it.
    const isCafeOpen = getStore().getState().forum.forumInfoData.id === forumId;
    if (isCafeOpen) reloadCafe(forumId);
    Toast.show(message);
    closeForm();
  }

  const saveCafeChanges = (forumId: number, form: CafeCreateForm) =>
    sendAndRefreshLists(async () => {
      // The form only contains what the user has changed. Don't send the empty fields.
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

  /** Closes the cafe. The server deletes an empty cafe at once, and closes others after seven days. */
  const close = (forumId: number) =>
    sendAndRefreshLists(async () => {
      const isDeleted = await closeCafe(forumId);
      logAction('cafe_delete_popup_confirm_click', '폐쇄하기 확인');
      if (isDeleted) {
        Toast.show('카페가 삭제되었습니다.');
        closeFormAndCafe();
      } else returnToCafe(forumId, '카페 폐쇄 신청이 완료되었습니다.');
    });

  function showCloseCafeDialog(forumId: number): void {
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

  /**
   * After the owner has closed a cafe, it stays open for seven days. In this time, the owner can cancel the closure.
   */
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
    noResendDialog,
    getLabelAfterLeaving,
  );

  function showCancelClosureDialog(forumId: number): void {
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

  return {
    isSending: isSending || isReopening,
    saveCafeChanges,
    showCloseCafeDialog,
    showCancelClosureDialog,
  };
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
