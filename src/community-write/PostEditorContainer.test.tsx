/*
 * Renders two editors over the real store, as during a closing animation, and follows the title of
 * the post through opening, overlap and closing.
 */
import { NavigationRouteContext } from '@react-navigation/native';
import { act, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { Provider } from 'react-redux';

import { handleInputValueChangeAction } from '@/posts/editorSlice';
import { store } from '@/shell/store';

import { PostEditorContainer } from './PostEditorContainer';

/**
 * The key identifies both the React element and the route, so an editor stays mounted across
 * `rerender` and counts as a separate screen.
 */
const editor = (key: string) => (
  <NavigationRouteContext key={key} value={{ key, name: 'CommunityWrite' }}>
    <PostEditorContainer>
      <Text>{key}</Text>
    </PostEditorContainer>
  </NavigationRouteContext>
);
const title = () => store.getState().community.inputData.title;
const write = (value: string) =>
  act(() => void store.dispatch(handleInputValueChangeAction({ target: 'title', value })));

test('a closed editor whose animation still runs neither shows nor clears the post of the next editor', () => {
  const view = render(<Provider store={store}>{[editor('first')]}</Provider>);
  write('먼저 쓴 글');
  // The second editor opens while the first is still mounted. The title must be empty, because
  // opening resets the store.
  view.rerender(<Provider store={store}>{[editor('first'), editor('second')]}</Provider>);
  expect(title()).toBe('');
  expect(screen.queryByText('first')).toBeNull();
  write('새 글');
  // Unmounting the first editor now must not run another reset, which would erase the new title.
  view.rerender(<Provider store={store}>{[editor('second')]}</Provider>);
  expect(screen.getByText('second')).toBeTruthy();
  expect(title()).toBe('새 글');
  view.rerender(<Provider store={store}>{[]}</Provider>);
  expect(title()).toBe('');
});
