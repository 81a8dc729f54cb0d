import { EventButton, type EventButtonProps } from './EventButton';
import { markBackButton } from './strayTaps';

/**
 * The button for going back. The app ignores the second tap of a double tap if it hits another button than the first
 * one. Back buttons are an exception, so a double tap goes back two screens: see `strayTaps.ts`.
 */
export const BackButton = (props: EventButtonProps) => (
  <EventButton ref={markBackButton} aria-label="뒤로 가기" {...props} />
);
