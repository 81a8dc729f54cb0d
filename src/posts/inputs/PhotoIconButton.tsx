/*
 * Draws a labelled button with the photo icon, and leaves what a press does to the parent's
 * `handlePress`.
 */
import { StyleSheet } from 'react-native';

import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop20 } from '@/ui/buttons/hitSlop';
import { Icon } from '@/ui/icons/Icon';

type Props = { customPaddingBottom?: number; handlePress: () => void };

/**
 * `handlePress` is called without arguments, so the press event doesn't reach the parent. The icon
 * has no text, so `accessibilityLabel` supplies the button's name.
 */
export const PhotoIconButton = ({ customPaddingBottom = 0, handlePress }: Props) => (
  <EventButton
    accessibilityLabel="사진 첨부"
    hitSlop={hitSlop20}
    style={[styles.button, { paddingBottom: customPaddingBottom }]}
    onPress={() => handlePress()}
  >
    <Icon name="photo" />
  </EventButton>
);

const styles = StyleSheet.create({ button: { alignItems: 'center', justifyContent: 'center' } });
