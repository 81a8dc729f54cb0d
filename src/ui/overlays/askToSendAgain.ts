import type { MayHaveArrived } from '@/core/api/sending';

import { Popup } from './Popup';

export type ResendDialogOptions<Found> = {
  /** What was sent, with its particle: "글이". */
  itemLabel: string;
  openFound: (found: Found) => void;
};

/** An earlier request may have arrived, and nobody but the member can tell whether this is another one. */
export const askToSendAgain = <Found>(
  { found, allow }: MayHaveArrived<Found>,
  { itemLabel: thing, openFound: see, sendAgain }: ResendDialogOptions<Found> & { sendAgain: () => unknown },
) =>
  Popup.show({
    title: '다시 보내시겠습니까?',
    rightButtonTitle: '다시 보내기',
    rightButtonPressed: () => void Promise.resolve(allow()).then(sendAgain),
    ...(found === undefined
      ? {
          description: `먼저 보내신 ${thing} 아직 확인되지 않습니다.\n늦게 도착하면 두 번 처리될 수 있습니다.`,
          leftButtonTitle: '취소',
        }
      : {
          description: `이미 등록된 ${thing} 있습니다.\n같은 내용인지 확인해 주세요.`,
          leftButtonTitle: '확인하기',
          leftButtonPressed: () => see(found),
        }),
  });
