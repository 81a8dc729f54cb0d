/*
 * Decides which actions the menu on a cafe's page offers, from the viewer's ID, the state of the
 * cafe and the membership. A tap on an item goes through one shared handler. Editing and reporting
 * only navigate to another screen, while leaving sends a request and then brings the store and the
 * cafe lists in line with it.
 */
import { CAFE_CREATE, CAFE_REPORT } from '@/core/navigation/routeNames';
import { useScreenNavigation } from '@/core/navigation/useRouteParams';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { FORUM_STATUS } from '@/posts/forums';
import { ActionSheet, type ActionSheetItem } from '@/ui/modals/ActionSheet';
import { Toast } from '@/ui/overlays/Toast';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';
import { useSending } from '@/ui/overlays/useSending';

import { leaveCafe } from '../cafeChanges';
import { logCafeAction } from '../cafeEvents';
import { refreshCafeLists } from '../cafeLists';
import { isSameUser } from '../cafeRules';
import { TRY_AGAIN } from '../cafeTexts';
import { updateMembershipInStore } from '../reloadCafe';
import { BOOKMARK_STATUS, type CafeInfo } from '../types';

type Props = { isShow: boolean; item: Partial<CafeInfo>; forumId: number; handleClose: () => void };

/** The menu of a cafe's page. The owner can edit the cafe, and everybody else can report or leave the cafe. */
export function CafeMoreSheet({ isShow, item, forumId, handleClose }: Props) {
  const navigation = useScreenNavigation<'CafeDetail'>();
  const isOwner = useAppSelector(({ auth }) => isSameUser(auth.userId, item.id_user));
  const isClosing = item.forum_state === FORUM_STATUS.INACTIVE_REPORTED;

  const { isSending, send: sendLeave } = useSending(async () => {
    // Nothing below runs unless this request succeeds. After that, `updateMembershipInStore`
    // changes the membership and the number of members, but only if the store holds this cafe and
    // doesn't show it as left yet.
    await leaveCafe(forumId);
    updateMembershipInStore(forumId, false);
    refreshCafeLists();
    Toast.show('카페 탈퇴가 완료되었습니다.');
  }, TRY_AGAIN);
  useLoadingOverlay(isSending);

  /** Returns the `onPress` of a menu item. It calls `handlePress`, closes the menu and logs the event. */
  const createMenuItemHandler = (event: string, action: string, handlePress: () => void) => () => {
    // Nobody awaits `handlePress`. When the user leaves the cafe, the menu closes and the event is
    // logged before the answer comes, so the event counts taps, not completed requests.
    handlePress();
    handleClose();
    logCafeAction(event, action);
  };

  const editItem: ActionSheetItem = {
    label: '수정하기',
    onPress: createMenuItemHandler('cafe_detail_more_manage_click', '카페 수정하기 버튼', () =>
      navigation.navigate(CAFE_CREATE, { mode: isClosing ? 'closed' : 'edit' }),
    ),
  };
  const reportItem: ActionSheetItem = {
    label: '신고하기',
    color: Colors.primary.red_kavrin,
    onPress: createMenuItemHandler('cafe_detail_more_report_click', '카페 신고하기 버튼', () =>
      navigation.navigate(CAFE_REPORT, { forumId }),
    ),
  };
  const leaveItem: ActionSheetItem = {
    label: '탈퇴하기',
    color: Colors.base.black,
    onPress: createMenuItemHandler('cafe_detail_more_quit_click', '탈퇴하기 버튼', sendLeave),
  };

  // An owner whose cafe is in neither of these states gets the items of the other users. While
  // `item` is empty, only the report item remains.
  const canEdit = isOwner && (isClosing || item.forum_state === FORUM_STATUS.ACTIVE);
  const hasJoined = item.subscribe_state === BOOKMARK_STATUS.ON;
  const itemsOfOthers = hasJoined ? [reportItem, leaveItem] : [reportItem];
  return (
    <ActionSheet isShow={isShow} itemList={canEdit ? [editItem] : itemsOfOthers} handleClose={handleClose} />
  );
}
