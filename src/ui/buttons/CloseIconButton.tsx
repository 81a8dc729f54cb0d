import { StyleSheet } from 'react-native';

import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';

import { EventButton } from './EventButton';
import { hitSlop20 } from './hitSlop';

type Props = {
  /** Passed to `handleClick`. It identifies the button if there are several of them, as in a list. */
  idx?: number;
  /** The name for screen readers. The default means "close". */
  label?: string;
  width?: string;
  height?: string;
  color?: string;
  handleClick: (idx?: number) => void;
};

/** A cross without a background, to close or to remove something. */
export function CloseIconButton({
  idx,
  label = '닫기',
  width = '24px',
  height = '24px',
  color = Colors.base.black,
  handleClick,
}: Props) {
  const box = { width: Number.parseFloat(width), height: Number.parseFloat(height) };
  return (
    <EventButton
      activeOpacity={1}
      aria-label={label}
      hitSlop={hitSlop20}
      onPress={() => handleClick(idx)}
      style={[styles.button, box]}
    >
      <Icon name="close" size={Math.min(box.width, box.height)} color={color} />
    </EventButton>
  );
}

const styles = StyleSheet.create({ button: { alignItems: 'center', justifyContent: 'center' } });
