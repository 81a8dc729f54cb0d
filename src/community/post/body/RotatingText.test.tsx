import { act, render, screen } from '@testing-library/react-native';

import { RotatingText } from './RotatingText';

// On phones, animations use the native driver, whose mock ends each of them at once. So these tests run as on the web.
jest.mock('@/core/config/platformFlags', () => ({ isWeb: true }));
jest.useFakeTimers();

const after = (milliseconds: number) => act(() => jest.advanceTimersByTime(milliseconds));

test('each text is shown for a second and a half, and the first text follows the last one', () => {
  const { unmount } = render(<RotatingText textList={['하나', '둘']} />);
  for (const text of ['하나', '둘', '하나']) {
    after(500);
    expect(screen.getByText(text)).toHaveStyle({ opacity: 1, transform: [{ translateY: 0 }] });
    after(950);
    expect(screen.getByText(text)).not.toHaveStyle({ opacity: 1 });
    after(100);
    expect(screen.queryByText(text)).toBeNull();
  }
  unmount();
  after(100);
  expect(jest.getTimerCount()).toBe(0);
});
