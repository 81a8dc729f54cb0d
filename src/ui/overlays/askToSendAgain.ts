import type { MayHaveArrived } from '@/core/api/sending';

import { Popup } from './Popup';

export type ResendDialogOptions<Found> = {
  /** Names what was sent, with the particle of the subject: "글이". */
  itemLabel: string;
  /** Opens what the server has received. */
  openFound: (found: Found) => void;
};

/**
 * Asks the member whether a request, such as that for a new post, shall be sent again. An earlier request got no
 * answer. If the server has received something since then, that is `found`, and only the member can tell if it is the
 * same.
 */
export function askToSendAgain<Found>(
  { found, allow }: MayHaveArrived<Found>,
  { itemLabel, openFound, sendAgain }: ResendDialogOptions<Found> & { sendAgain: () => unknown },
): void {
  const descriptionAndLeftButton =
    found === undefined
      ? {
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
    rightButtonPressed: () => void Promise.resolve(allow()).then(sendAgain),
    ...descriptionAndLeftButton,
  });
}
