import { logAction } from '@/core/analytics/logAction';
import { ConfirmButtonBar } from '@/ui/modals/ModalBlocks';

type PopupButton = {
  onPress: () => void;
  /** Name of the click in analytics, without the name of the page. */
  event: string;
  action: string;
};

type Props = {
  /** Name of the hosted page in analytics. Without this, clicks are not reported. */
  eventTitle?: string;
  confirm: PopupButton;
  rightText: string;
  right: PopupButton;
};

/** The two buttons of a popup about a hosted page. They send their click to analytics. */
export function PagePopupButtons({ eventTitle, confirm, rightText, right }: Props) {
  const pressAndLog =
    ({ onPress, event, action }: PopupButton) =>
    () => {
      onPress();
      if (eventTitle) logAction(`${event}_${eventTitle}`, action);
    };

  return (
    <ConfirmButtonBar
      leftText="확인"
      handleLeftPress={pressAndLog(confirm)}
      rightText={rightText}
      handleRightPress={pressAndLog(right)}
    />
  );
}
