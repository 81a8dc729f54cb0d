import { ActivityIndicator, type StyleProp, type ViewStyle } from 'react-native';

import { Colors } from '@/core/theme';

type Props = {
  /** For screen readers: what is loading. Empty if an element around the spinner has a label already. */
  label?: string;
  /** `large` for an empty area, `small` for a row or a button. iOS supports no other sizes. */
  size?: 'small' | 'large' | number;
  /** Makes the spinner white, for a photo or a dark background. */
  isOnDark?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** A spinner for a part of the screen that is loading. To cover the whole screen, call `useLoadingOverlay` instead. */
export const LoadingSpinner = ({ label = '불러오는 중', size = 'small', isOnDark, style }: Props) => (
  <ActivityIndicator
    // On phones, `ActivityIndicator` ignores `aria-label`.
    accessibilityLabel={label}
    size={size}
    color={isOnDark ? Colors.base.white : Colors.primary.red_kavrin}
    style={style}
  />
);
