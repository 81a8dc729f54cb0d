import { logAction } from '@/core/analytics/logAction';
import { ConfirmButtonBar } from '@/ui/modals/ModalBlocks';

type PopupButton = {
  onPress: () => void;
  /** Name of the click in analytics, without the name of the page. */
  event: string;
  action: string;
};

type Props = {
  /** The name of the hosted page in analytics. If it is missing, clicks are not reported. */
  eventTitle?: string;
  leftButton: PopupButton;
  rightText: string;
  rightButton: PopupButton;
};

/** The two buttons of a popup about a hosted page. A press of a button is also reported to analytics. */
export function PagePopupButtons({ eventTitle, leftButton, rightText, rightButton }: Props) {
  function handlePress({ onPress, event, action }: PopupButton): void {
    onPress();
    if (eventTitle) logAction(`${event}_${eventTitle}`, action);
  }

  return (
    <ConfirmButtonBar
      leftText="확인"
      handleLeftPress={() => handlePress(leftButton)}
      rightText={rightText}
      handleRightPress={() => handlePress(rightButton)}
    />
  );
}
