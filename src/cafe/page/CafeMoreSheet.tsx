import { CAFE_CREATE, CAFE_REPORT } from '@/core/navigation/routeNames';
import { useScreenNavigation } from '@/core/navigation/useRouteParams';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { FORUM_STATUS } from '@/posts/forums';
import { ActionSheet, type ActionSheetItem } from '@/ui/modals/ActionSheet';
import { Toast } from '@/ui/overlays/Toast';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';
import { useSending } from '@/ui/overlays/useSending';

import { sendCafeClick } from '../cafeEvents';
import { refreshCafeLists } from '../cafeLists';
import { isSameUser } from '../cafeRules';
import { TRY_AGAIN } from '../cafeTexts';
import { patchMembership } from '../reloadCafe';
import { leaveCafe } from '../sentCafe';
import { BOOKMARK_STATUS, type CafeInfo } from '../types';

type Props = { isShow: boolean; item: Partial<CafeInfo>; forumId: number; handleClose: () => void };

export function CafeMoreSheet({ isShow, item, forumId, handleClose }: Props) {
  const navigation = useScreenNavigation<'CafeDetail'>();
  const isOwner = useAppSelector(({ auth }) => isSameUser(auth.userId, item.id_user));
  const isClosing = item.forum_state === FORUM_STATUS.INACTIVE_REPORTED;

  const { isSending, send: leave } = useSending(async () => {
    await leaveCafe(forumId);
    patchMembership(forumId, false);
    refreshCafeLists();
    Toast.show('카페 탈퇴가 완료되었습니다.');
  }, TRY_AGAIN);
  useLoadingOverlay(isSending);

  const choose = (event: string, action: string, perform: () => void) => () => {
    perform();
    handleClose();
    sendCafeClick(event, action);
  };

  const edit: ActionSheetItem = {
    label: '수정하기',
    onPress: choose('cafe_detail_more_manage_click', '카페 수정하기 버튼', () =>
      navigation.navigate(CAFE_CREATE, { mode: isClosing ? 'closed' : 'edit' }),
    ),
  };
  const report: ActionSheetItem = {
    label: '신고하기',
    color: Colors.primary.red_kavrin,
    onPress: choose('cafe_detail_more_report_click', '카페 신고하기 버튼', () =>
      navigation.navigate(CAFE_REPORT, { forumId }),
    ),
  };
  const quit: ActionSheetItem = {
    label: '탈퇴하기',
    color: Colors.base.black,
    onPress: choose('cafe_detail_more_quit_click', '탈퇴하기 버튼', leave),
  };

  const mayManage = isOwner && (isClosing || item.forum_state === FORUM_STATUS.ACTIVE);
  const visitorEntries = item.subscribe_state === BOOKMARK_STATUS.ON ? [report, quit] : [report];
  return (
    <ActionSheet isShow={isShow} itemList={mayManage ? [edit] : visitorEntries} handleClose={handleClose} />
  );
}
