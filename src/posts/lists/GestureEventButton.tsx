import { TouchableOpacity } from 'react-native';

import { sendEvents, type EventButtonProps } from '@/ui/buttons/EventButton';
import { usePreventSerialClicks } from '@/ui/buttons/usePreventSerialClicks';

/**
 * The button for the rows of lists. After a press, it ignores further presses for `preventSerialClicksThrottle`
 * milliseconds. Unlike `EventButton`, it doesn't catch errors of `onPress`.
 */
export function GestureEventButton({
  events = [],
  preventSerialClicksThrottle = 0,
  onPress,
  ...rest
}: Omit<EventButtonProps, 'permission'>) {
  const { preventSerialClicksWrapper, isPreventing } = usePreventSerialClicks(preventSerialClicksThrottle);
  return (
    <TouchableOpacity
      accessibilityRole="button"
      activeOpacity={0.5}
      {...rest}
      onPress={(event) => {
        if (preventSerialClicksThrottle > 0 && isPreventing) return;
        sendEvents(events);
        preventSerialClicksWrapper(() => onPress?.(event));
      }}
    />
  );
}
