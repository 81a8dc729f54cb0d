import { logAction } from '@/core/analytics/logAction';
import { ConfirmButtonBar } from '@/ui/modals/ModalBlocks';

type Answer = {
  onPress: () => void;
  /** The click's name in analytics, which the page's name completes. */
  event: string;
  action: string;
};

type Props = {
  /** The page's name in analytics. Clicks on a page without one are not reported. */
  eventTitle?: string;
  confirm: Answer;
  rightText: string;
  right: Answer;
};

/** "확인" and one more way to go on, under the text of a hosted page's popup. */
export function PagePopupButtons({ eventTitle, confirm, rightText, right }: Props) {
  const choose =
    ({ onPress, event, action }: Answer) =>
    () => {
      onPress();
      if (eventTitle) logAction(`${event}_${eventTitle}`, action);
    };

  return (
    <ConfirmButtonBar
      leftText="확인"
      handleLeftPress={choose(confirm)}
      rightText={rightText}
      handleRightPress={choose(right)}
    />
  );
}
