/*
 * Renders a titled section with a press handler in both cases, so that `isTitlePressable` alone
 * decides whether the title is a button that calls the handler or a header that ignores the press.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';

import { TitledSection } from './TitledSection';

test.each([
  [true, 'button', 1],
  [false, 'header', 0],
])(
  'a title with isTitlePressable %s is a %s, and never a disabled button',
  (isTitlePressable, role, presses) => {
    const handleTitlePress = jest.fn();
    render(
      <TitledSection title="인기 차량" {...{ isTitlePressable, handleTitlePress }}>
        {null}
      </TitledSection>,
    );
    fireEvent.press(screen.getByRole(role, { name: '인기 차량', disabled: false }));
    expect(handleTitlePress).toHaveBeenCalledTimes(presses);
  },
);
