/*
 * Checks that `useFittedImageSize` fits a picture to the screen and ignores outdated answers, and
 * that `PlaceholderImage` follows the load events of its picture.
 */
import { act, fireEvent, render, renderHook, screen } from '@testing-library/react-native';
import { Dimensions, Image } from 'react-native';

import { PlaceholderImage } from './images';
import { useFittedImageSize } from './imageSize';

afterEach(() => jest.restoreAllMocks());

test('a picture gets the width of the screen once its natural size is known', async () => {
  const phone = { width: 390, height: 844, scale: 3, fontScale: 1 };
  act(() => Dimensions.set({ window: phone, screen: phone }));
  // Keeps the callbacks by address, so that the test can answer the size requests late and in the
  // wrong order.
  const answers = new Map<string, (width: number, height: number) => void>();
  jest
    .spyOn(Image, 'getSize')
    .mockImplementation(((uri: string, answer: () => void) => answers.set(uri, answer)) as never);

  const { result, rerender } = renderHook<[number, number], string>((uri) => useFittedImageSize(uri, 40), {
    initialProps: 'first',
  });
  expect(result.current).toEqual([0, 0]);
  rerender('second');
  await act(async () => {
    answers.get('second')!(1000, 500);
    answers.get('first')!(100, 100); // This answer is too late: the second picture is shown by now.
  });
  // The width is 390 - 40 = 350, and the height is 500 * 350 / 1000 = 175. If the late answer
  // counted, the square picture would give 350 by 350.
  expect(result.current).toEqual([350, 175]);
});

test('a placeholder covers a picture while it loads, and again when the next one loads', () => {
  render(
    <PlaceholderImage
      thumbnail={{ width: 160, height: 100 }}
      source={{ uri: 'https://image.kavrin.localhost/car.png' }}
      accessibilityLabel="그랜저"
    />,
  );
  const countPictures = () => screen.UNSAFE_getAllByType(Image).length;
  const picture = screen.getByLabelText('그랜저');
  // The second `Image` belongs to the placeholder, which is shown because the thumbnail's width is
  // above 0.
  expect(countPictures()).toBe(2);
  fireEvent(picture, 'loadEnd');
  expect(countPictures()).toBe(1);
  fireEvent(picture, 'loadStart');
  expect(countPictures()).toBe(2);
});
