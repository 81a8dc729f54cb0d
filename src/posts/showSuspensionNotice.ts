import { Popup } from '@/ui/overlays/Popup';

/**
 * Explains to a suspended member why the server has refused a post or a comment. `message` says how long the suspension
 * lasts.
 */
export const showSuspensionNotice = ({ message }: { message?: string }) =>
  Popup.show({
    title: '커뮤니티 활동 불가 안내',
    description: `현재 신고 누적으로 인한 활동 정지 상태로 게시글 및 댓글 작성이 불가합니다.\n\n${message ?? ''}`,
    leftButtonTitle: '확인',
  });
