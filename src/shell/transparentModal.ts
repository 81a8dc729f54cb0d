import type { StackNavigationOptions } from '@react-navigation/stack';

/** The options of a screen with a transparent background. The screen below stays visible, and is slightly darkened. */
export const transparentModal: StackNavigationOptions = {
  presentation: 'transparentModal',
  cardOverlayEnabled: true,
  cardStyle: { backgroundColor: 'transparent' },
  cardStyleInterpolator: ({ current: { progress } }) => ({
    cardStyle: {
      opacity: progress.interpolate({ inputRange: [0, 0.5, 0.9, 1], outputRange: [0, 0.1, 0.3, 1] }),
    },
    overlayStyle: {
      opacity: progress.interpolate({ inputRange: [0, 1], outputRange: [0, 0.1], extrapolate: 'clamp' }),
    },
  }),
};
