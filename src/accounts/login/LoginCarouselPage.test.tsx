/*
 * Renders the second page with fake timers and records the frames that its `progress` passes,
 * before and after the carousel shows the page.
 */
import { act, render } from '@testing-library/react-native';

import cashbackClip from '@/Assets/Clips/login_page_2.json';
import { AnimationClip } from '@/platform/animationClip';

import { LoginCarouselPage } from './LoginCarouselPage';

// The mock draws nothing but keeps its props, which is how the test gets hold of `progress`.
jest.mock('@/platform/animationClip', () => ({ AnimationClip: jest.fn(() => null) }));

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const wait = (milliseconds: number) => act(() => jest.advanceTimersByTime(milliseconds));

test("the second page's clip restarts when the user swipes to the page", () => {
  const page = (currentIndex: number) => (
    <LoginCarouselPage num={2} width={350} currentIndex={currentIndex} />
  );
  const { rerender } = render(page(0));
  const frames: number[] = [];
  jest.mocked(AnimationClip).mock.lastCall![0].progress!.addListener(({ value }) => {
    frames.push(Math.round(value * cashbackClip.op));
  });
  wait(3000);
  // While another page is shown, only the arriving coins play, from frame 27. After the swipe, the
  // clip starts at 0.
  expect([frames[0], frames.at(-1)]).toEqual([27, 183]);

  frames.length = 0;
  rerender(page(1));
  wait(3000);
  expect([frames[0], frames.at(-1)]).toEqual([0, 183]);
});
