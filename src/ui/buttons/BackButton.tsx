import { EventButton, type EventButtonProps } from './EventButton';
import { markBackButton } from './strayTaps';

/** The button for going back. Thanks to `markBackButton`, a double tap on it goes back two screens. */
export const BackButton = (props: EventButtonProps) => (
  <EventButton ref={markBackButton} aria-label="뒤로 가기" {...props} />
);
