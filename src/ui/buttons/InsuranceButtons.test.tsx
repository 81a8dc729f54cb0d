/*
 * Takes one mounted button through a sequence of store states: before sign-in, signed in, another
 * user's post, the user's own post, and after logout. Each step builds on the state that the
 * previous one left, so their order matters.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Linking } from 'react-native';
import { Provider } from 'react-redux';

import { settings } from '@/core/config/settings';
import { successLogoutAction } from '@/core/session/authSlice';
import { communityDetailSlice } from '@/posts/communityDetailSlice';
import { store } from '@/shell/store';
import { signInAs } from '@test/signInAs';

import { CommunityInsuranceBtn } from './InsuranceButtons';

const { handleCommunityDetailDataSetAction: setPost } = communityDetailSlice.actions;

test('only the author of the open post is offered an insurance quote', () => {
  // The mock keeps the press from opening a real page. It has to return a promise, because the
  // button calls `catch` on the result.
  const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue(undefined);
  render(<CommunityInsuranceBtn isCarTag />, {
    wrapper: ({ children }) => <Provider store={store}>{children}</Provider>,
  });
  // This is a function so that each check searches the current tree again after a state change.
  const button = () => screen.queryByRole('link', { name: /보험료 확인해보세요/ });
  expect(button()).toBeNull();
  act(() => signInAs(7));
  expect(button()).toBeNull();
  act(() => void store.dispatch(setPost({ id_user: 8 })));
  expect(button()).toBeNull();
  act(() => void store.dispatch(setPost({ id_user: 7 })));
  fireEvent.press(button()!);
  expect(openURL).toHaveBeenCalledWith(settings.insuranceLinks.carTag);
  act(() => void store.dispatch(successLogoutAction()));
  expect(button()).toBeNull();
});
