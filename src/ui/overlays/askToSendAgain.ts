import type { PossibleDuplicateError } from '@/core/api/sending';

import { Popup } from './Popup';

export type ResendDialogOptions<Found> = {
  /** The Korean word for what was sent, with the subject particle. For example, "글이" stands for a post. */
  itemLabel: string;
  /** Opens `found`, the post that the server may have received from the earlier request. */
  openFound: (found: Found) => void;
};

/**
 * Asks the member whether to send something again, such as a new post, although an earlier request may have arrived.
 * `found` is a post that the server has received since then: perhaps the same one.
 */
export function askToSendAgain<Found>(
  { found, allow }: PossibleDuplicateError<Found>,
  { itemLabel, openFound, sendAgain }: ResendDialogOptions<Found> & { sendAgain: () => unknown },
): void {
  const descriptionAndLeftButton =
    found === undefined
      ? {
          // The earlier request may still arrive, and create a second post.
          description: `먼저 보내신 ${itemLabel} 아직 확인되지 않습니다.\n늦게 도착하면 두 번 처리될 수 있습니다.`,
          leftButtonTitle: '취소',
        }
      : {
          description: `이미 등록된 ${itemLabel} 있습니다.\n같은 내용인지 확인해 주세요.`,
          leftButtonTitle: '확인하기',
          leftButtonPressed: () => openFound(found),
        };

  Popup.show({
    title: '다시 보내시겠습니까?',
    rightButtonTitle: '다시 보내기',
    // `allow` permits the new request. Otherwise it would be stopped for the same reason.
    rightButtonPressed: () => void Promise.resolve(allow()).then(sendAgain),
    ...descriptionAndLeftButton,
  });
}
