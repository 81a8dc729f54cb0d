import { EventButton, type EventButtonProps } from './EventButton';
import { markBackButton } from './strayTaps';

/** The button for going back. A double tap goes back two screens: `markBackButton` lets the second tap through. */
export const BackButton = (props: EventButtonProps) => (
  <EventButton ref={markBackButton} aria-label="뒤로 가기" {...props} />
);
