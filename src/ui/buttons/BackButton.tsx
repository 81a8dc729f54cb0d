import { EventButton, type EventButtonProps } from './EventButton';
import { markBackButton } from './strayTaps';

/** Goes back from its screen. */
export const BackButton = (props: EventButtonProps) => (
  <EventButton ref={markBackButton} aria-label="뒤로 가기" {...props} />
);
