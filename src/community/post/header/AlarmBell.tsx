import { useRoute } from '@react-navigation/native';
import { useEffect, useState } from 'react';

import { isWeb } from '@/core/config/platformFlags';
import { settings } from '@/core/config/settings';
import { isOpenElsewhere } from '@/core/navigation/navigation';
import { COMMUNITY_DETAIL } from '@/core/navigation/routeNames';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { usePushPermission } from '@/integrations/notificationSettings/usePushPermission';
import { openOutside } from '@/integrations/pages/openOutside';
import { handleIsAlarmOnSetAction } from '@/posts/communityDetailSlice';
import { getBoardKind } from '@/posts/postFacts';
import { switchAlarmAction } from '@/posts/reactionWorkers';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop20 } from '@/ui/buttons/hitSlop';
import { Icon } from '@/ui/icons/Icon';
import { CenterModal } from '@/ui/modals/CenterModal';
import { Toast } from '@/ui/overlays/Toast';

import { InterestPostWebPrompt } from '../postDialogs';
import { sendPostEvent } from '../postEvents';
import { useMemberGate } from '../useRequireLogin';
import type { ShownPost } from '../useShownPost';

/** Lets `isAlarmOn` follow the held post. */
export function useAlarmSync(): void {
  const dispatch = useAppDispatch();
  const { key } = useRoute();
  const heldId = useAppSelector((state) => state.communityDetail.communityDetailData.id_contents);
  const isPush = useAppSelector((state) => state.communityDetail.communityDetailData.is_push);

  useEffect(() => {
    dispatch(handleIsAlarmOnSetAction(isPush === 'Y'));
  }, [heldId, isPush, dispatch]);

  // A screen goes away after its closing motion. By then the flag may be that of the post below.
  useEffect(
    () => () => {
      if (!isOpenElsewhere(COMMUNITY_DETAIL, key)) dispatch(handleIsAlarmOnSetAction(false));
    },
    [key, dispatch],
  );
}

/** Switches the pushes about new comments. A browser gets none, and is pointed to the app. */
export function AlarmBell({ post }: { post: ShownPost }) {
  const dispatch = useAppDispatch();
  const admit = useMemberGate();
  const isAlarmOn = useAppSelector((state) => state.communityDetail.isAlarmOn);
  const { checkPermission, question } = usePushPermission();
  const [isPromptShown, setIsPromptShown] = useState(false);

  async function toggle(): Promise<void> {
    if (!admit()) return;
    const isOn = !isAlarmOn;
    if (isOn && !(await checkPermission())) return;
    dispatch(
      switchAlarmAction({
        type: post.type,
        id: post.id_contents,
        body: { push: isOn ? 'Y' : 'N' },
        onDone: () =>
          Toast.show(isOn ? '이 글의 댓글 업데이트 알림을 받습니다.' : '알림 받기가 해제되었습니다.'),
      }),
    );
    sendPostEvent(isOn ? 'alarmOn' : 'alarmOff', getBoardKind(post));
  }

  const closePrompt = () => setIsPromptShown(false);

  return (
    <>
      <EventButton
        aria-label={isAlarmOn ? '댓글 알림 끄기' : '댓글 알림 켜기'}
        hitSlop={hitSlop20}
        onPress={isWeb ? () => setIsPromptShown(true) : () => void toggle()}
      >
        <Icon name={isAlarmOn ? 'bell_active' : 'bell'} />
      </EventButton>
      {/* A tap beside it does nothing. */}
      <CenterModal isShow={isPromptShown} handleClose={() => undefined} onRequestClose={closePrompt}>
        <InterestPostWebPrompt
          handleLeftPress={closePrompt}
          handleRightPress={() => openOutside(settings.appDownloadLinks.post)}
        />
      </CenterModal>
      {question}
    </>
  );
}
