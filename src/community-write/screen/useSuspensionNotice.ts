import { useEffect } from 'react';

import { useAppSelector } from '@/core/state/store';
import { SUSPENDED } from '@/posts/communityDetailState';
import { Popup } from '@/ui/overlays/Popup';

/** Tells a suspended member why the post was refused, and until when. */
export function useSuspensionNotice(isSending: boolean): void {
  const refusal = useAppSelector(({ community }) =>
    [community.writeSubmitErrorData, community.contentUpdateErrorData].find(
      (error) => error?.error_code === SUSPENDED,
    ),
  );

  useEffect(() => {
    if (!refusal || isSending) return;
    Popup.show({
      title: '커뮤니티 활동 불가 안내',
      description: `현재 신고 누적으로 인한 활동 정지 상태로 게시글 및 댓글 작성이 불가합니다.\n\n${refusal.message ?? ''}`,
      rightButtonTitle: '확인',
    });
  }, [refusal, isSending]);
}
