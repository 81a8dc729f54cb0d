import { render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { Typography } from './Typography';

jest.unmock('./useUnbrokenWords');

const GLUED = '신\u034f차 K5\u034f는 (할\u034f인)';

test.each([
  ['a text of several words', {}, GLUED],
  ['a text on one line', { numberOfLines: 1 }, '신차 K5는 (할인)'],
  ['a text that can be copied', { selectable: true }, '신차 K5는 (할인)'],
])('%s reads the same to a screen reader', (_, props, shown) => {
  render(
    <Typography.P14 {...props} testID="text">
      신차 {'K5는'} (할인)
    </Typography.P14>,
  );
  const text = screen.getByTestId('text');
  expect(text).toHaveTextContent(shown);
  expect(text).toHaveAccessibleName('신차 K5는 (할인)');
});

test('a word that is only partly bold is not broken either', () => {
  render(
    <Typography.P14>
      <Text>신차 할인</Text>입니다.
    </Typography.P14>,
  );
  expect(screen.getByLabelText('신차 할인입니다.')).toHaveTextContent(
    '신\u034f차 할\u034f인\u034f입\u034f니\u034f다.',
  );
});

test('a long text is not changed', () => {
  const text = '신차 할인 '.repeat(100).trim();
  render(<Typography.P14>{text}</Typography.P14>);
  expect(screen.getByText(text)).toBeOnTheScreen();
});
