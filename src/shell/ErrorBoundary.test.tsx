import { fireEvent, render, screen } from '@testing-library/react-native';

import { setNavigationCrumbs } from '@/core/navigation/breadCrumbsSlice';
import { airbridge } from '@/platform/airbridge';
import { errorReporter } from '@/platform/errorReporter';
import { Typography } from '@/ui/text/Typography';

import { ErrorBoundary } from './ErrorBoundary';
import { store } from './store';

test('if a screen throws, an error page is shown until its button is pressed', () => {
  jest.spyOn(console, 'error').mockReturnValue();
  const report = jest.spyOn(errorReporter, 'captureException').mockReturnValue();
  const sendEvent = jest.spyOn(airbridge, 'sendEvent').mockReturnValue();
  const failure = new Error('broken');
  let isBroken = true;
  function Screen() {
    if (isBroken) throw failure;
    return <Typography.P14>홈</Typography.P14>;
  }
  store.dispatch(setNavigationCrumbs({ key: 'k', name: 'Web', params: { token: 'abc', id: 7 } }));
  render(
    <ErrorBoundary>
      <Screen />
    </ErrorBoundary>,
  );
  screen.getByText('시스템 오류가 발생했습니다.');
  expect(report).toHaveBeenCalledWith(failure, {
    level: 'fatal',
    extras: expect.objectContaining({
      '1. Screen Name': 'Web',
      '2. Navigation Params': { token: '***', id: 7 },
    }),
  });
  expect(sendEvent.mock.calls).toEqual([['view_error', expect.objectContaining({ type: 'js' })]]);

  isBroken = false;
  fireEvent.press(screen.getByRole('button', { name: '다음에 접속하기' }));
  screen.getByText('홈');
});
