import { EventButton, type EventButtonProps } from './EventButton';
import { markBackButton } from './strayTaps';

/**
 * A button that goes back. A double tap on it goes back twice, although the second tap hits the back button of another
 * screen: `strayTaps.ts` makes an exception for this component.
 */
export const BackButton = (props: EventButtonProps) => (
  <EventButton ref={markBackButton} aria-label="뒤로 가기" {...props} />
);
