/*
 * Checks that the setting for reduced motion reaches the Lottie view: it turns autoplay off and
 * sets the progress to the last frame.
 */
import { act, render, screen } from '@testing-library/react-native';
import LottieView from 'lottie-react-native';
import { AccessibilityInfo } from 'react-native';

import { loadingClips } from '@/ui/overlays/loadingClips';

import { AnimationClip } from './animationClip';

test.each([
  [false, { autoPlay: true, loop: true }],
  [true, { autoPlay: false, progress: 1 }],
])('if the user prefers reduced motion: %s, a clip has the props %j', async (isReduced, inputs) => {
  jest.spyOn(AccessibilityInfo, 'isReduceMotionEnabled').mockResolvedValue(isReduced);
  render(<AnimationClip clip={loadingClips.loading} width={100} loop autoPlay />);
  // The setting arrives through a promise. This empty `act` lets it resolve and the clip render
  // again before the props are read.
  await act(async () => undefined);
  expect(screen.UNSAFE_getByType(LottieView).props).toMatchObject(inputs);
});
