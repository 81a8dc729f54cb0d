import { ActivityIndicator, type StyleProp, type ViewStyle } from 'react-native';

import { Colors } from '@/core/theme';

type Props = {
  /** What is being waited for, as screen readers say it. */
  label?: string;
  /** `large` stands alone in its place, `small` in a row or a button. iOS knows no others. */
  size?: 'small' | 'large' | number;
  /** On a photo or a dimmed screen it is white. */
  isOnDark?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** The ring for a wait that leaves the rest of the screen usable. `useLoadingOverlay` covers a screen. */
export const LoadingSpinner = ({ label = '로딩 중', size = 'small', isOnDark, style }: Props) => (
  <ActivityIndicator
    // On phones this one component knows no "aria-label".
    accessibilityLabel={label}
    size={size}
    color={isOnDark ? Colors.base.white : Colors.primary.red_kavrin}
    style={style}
  />
);
