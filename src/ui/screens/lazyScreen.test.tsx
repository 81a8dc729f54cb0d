import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { errorReporter } from '@/platform/errorReporter';

import { lazyScreen } from './lazyScreen';

jest.mock('@/core/analytics/eventLog');

test('on a phone, a screen that cannot be loaded is reported as a crash, and can be tried again', async () => {
  const report = jest.spyOn(errorReporter, 'captureException').mockReturnValue();
  const failure = new TypeError('undefined is not a function');
  const load = jest.fn(async () => ({ default: () => <Text>화면</Text> })).mockRejectedValueOnce(failure);
  const Screen = lazyScreen(load);
  render(<Screen />);

  await screen.findByText('시스템 오류가 발생했습니다.');
  expect(report.mock.calls).toEqual([[failure, { level: 'fatal' }]]);

  fireEvent.press(screen.getByRole('button'));
  await screen.findByText('화면');
});
