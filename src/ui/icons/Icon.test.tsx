/*
 * Checks which icons count as images for screen readers.
 */
import { render, screen } from '@testing-library/react-native';

import { Icon } from './Icon';

test('screen readers skip an icon without a label', () => {
  render(
    <>
      <Icon name="close" />
      <Icon name="official" size={16} accessibilityLabel="공식 계정" />
    </>,
  );
  // Comparing whole lists also proves that the `close` icon is absent.
  expect(screen.getAllByRole('image')).toEqual([screen.getByLabelText('공식 계정')]);
});
