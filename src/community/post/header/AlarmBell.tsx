import { useRoute } from '@react-navigation/native';
import { useEffect, useState } from 'react';

import { isWeb } from '@/core/config/platformFlags';
import { settings } from '@/core/config/settings';
import { isOpenElsewhere } from '@/core/navigation/navigation';
import { COMMUNITY_DETAIL } from '@/core/navigation/routeNames';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { usePushPermission } from '@/integrations/notificationSettings/usePushPermission';
import { openExternalLink } from '@/integrations/pages/openOutside';
import { handleIsAlarmOnSetAction } from '@/posts/communityDetailSlice';
import { getBoardKind } from '@/posts/postFacts';
import { switchAlarmAction } from '@/posts/reactionWorkers';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop20 } from '@/ui/buttons/hitSlop';
import { Icon } from '@/ui/icons/Icon';
import { CenterModal } from '@/ui/modals/CenterModal';
import { Toast } from '@/ui/overlays/Toast';

import { InterestPostWebPrompt } from '../postDialogs';
import { logPostTap } from '../postEvents';
import { useRequireLogin } from '../useRequireLogin';
import type { ShownPost } from '../useShownPost';

/** Keeps `isAlarmOn` in the store up to date: true if the user gets notifications about the open post's comments. */
export function useUpdateIsAlarmOn(): void {
  const dispatch = useAppDispatch();
  const { key } = useRoute();
  const storedPostId = useAppSelector((state) => state.communityDetail.communityDetailData.id_contents);
  const isPush = useAppSelector((state) => state.communityDetail.communityDetailData.is_push);

  useEffect(() => {
    dispatch(handleIsAlarmOnSetAction(isPush === 'Y'));
  }, [storedPostId, isPush, dispatch]);

  // Resets `isAlarmOn` when the screen closes. If another post is still open, `isAlarmOn` is about that post by now.
  useEffect(
    () => () => {
      if (!isOpenElsewhere(COMMUNITY_DETAIL, key)) dispatch(handleIsAlarmOnSetAction(false));
    },
    [key, dispatch],
  );
}

/** The button that turns push notifications about new comments on and off. */
export function AlarmBell({ post }: { post: ShownPost }) {
  const dispatch = useAppDispatch();
  const requireLogin = useRequireLogin();
  const isAlarmOn = useAppSelector((state) => state.communityDetail.isAlarmOn);
  const { ensurePermission, permissionPopup: permissionDialog } = usePushPermission();
  const [isPromptShown, setIsPromptShown] = useState(false);

  async function toggleAlarm(): Promise<void> {
    if (!requireLogin()) return;
    const turnsOn = !isAlarmOn;
    if (turnsOn && !(await ensurePermission())) return;
    dispatch(
      switchAlarmAction({
        type: post.type,
        id: post.id_contents,
        body: { push: turnsOn ? 'Y' : 'N' },
        onDone: () =>
          Toast.show(turnsOn ? '이 글의 댓글 업데이트 알림을 받습니다.' : '알림 받기가 해제되었습니다.'),
      }),
    );
    logPostTap(turnsOn ? 'alarmOn' : 'alarmOff', getBoardKind(post));
  }

  const closePrompt = () => setIsPromptShown(false);

  return (
    <>
      <EventButton
        aria-label={isAlarmOn ? '댓글 알림 끄기' : '댓글 알림 켜기'}
        hitSlop={hitSlop20}
        // Browsers get no push notifications. So the bell opens a dialog that recommends the app.
        onPress={isWeb ? () => setIsPromptShown(true) : () => void toggleAlarm()}
      >
        <Icon name={isAlarmOn ? 'bell_active' : 'bell'} />
      </EventButton>
      {/* `handleClose` does nothing, so a tap beside the dialog doesn't close it. */}
      <CenterModal isShow={isPromptShown} handleClose={() => undefined} onRequestClose={closePrompt}>
        <InterestPostWebPrompt
          handleLeftPress={closePrompt}
          handleRightPress={() => openExternalLink(settings.appDownloadLinks.post)}
        />
      </CenterModal>
      {permissionDialog}
    </>
  );
}
