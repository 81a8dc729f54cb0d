/*
 * Checks that each picker writes to the form of its own screen and leaves the other form alone,
 * and that the list of birth years has the right ends. `show` renders a field with the real
 * reducers under a route with the given name, since `useProfileForm` can pick the form by that
 * name. The first group presses a radio button and then compares the store with its earlier state.
 */
import { NavigationRouteContext } from '@react-navigation/native';
import { combineReducers, legacy_createStore as createStore } from '@reduxjs/toolkit';
import { fireEvent, render, screen } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { Provider } from 'react-redux';

import { GenderSelect } from './GenderSelect';
import { BirthYearPicker, BuyCountPicker, ResidencePicker } from './profilePickers';
import { signupSlice } from '../signup/signupSlice';
import { userSlice } from '../userSlice';

jest.mock('@/core/analytics/eventLog');

/**
 * Does nothing, so the sheet stays rendered after a choice and its checked row can be inspected.
 */
const close = () => undefined;

function show(name: string, field: ReactElement) {
  const store = createStore(combineReducers({ signup: signupSlice.reducer, user: userSlice.reducer }));
  render(
    <Provider store={store}>
      <NavigationRouteContext value={{ key: name, name }}>{field}</NavigationRouteContext>
    </Provider>,
  );
  // Returns a function instead of a snapshot, so that each call reads the current state.
  return () => ({ signUp: store.getState().signup.form, account: store.getState().user.user });
}

describe.each([
  ['SignUpSecond', 'signUp', 'account'],
  ['AccountModify', 'account', 'signUp'],
] as const)('on %s', (route, own, other) => {
  const isModify = own === 'account';
  test.each([
    ['1920', <BirthYearPicker key="" isModify={isModify} handleBirthClose={close} />, 'birth', '1920'],
    ['광주', <ResidencePicker key="" handleResidenceClose={close} />, 'residence', '광주광역시'],
    ['없음', <BuyCountPicker key="" handleBuyCountClose={close} />, 'buyCount', -1],
    ['4번 이상', <BuyCountPicker key="" handleBuyCountClose={close} />, 'buyCount', 4],
    ['기타', <GenderSelect key="" />, 'gender', 'other'],
  ] as const)("%s goes into that screen's form alone", (label, picker, field, value) => {
    const forms = show(route, picker);
    // `toBe` compares references, so the other form must remain the very same object after the
    // press.
    const before = forms();
    fireEvent.press(screen.getByRole('radio', { name: label, checked: false }));
    expect(forms()[own][field].value).toBe(value);
    expect(forms()[other]).toBe(before[other]);
    expect(screen.getByRole('radio', { checked: true })).toHaveAccessibleName(label);
  });
});

test('the birth years run from fifteen years ago down to 1920', () => {
  show('SignUpSecond', <BirthYearPicker handleBirthClose={close} />);
  const year = new Date().getFullYear();
  const rows = screen.getAllByRole('radio');
  // Both ends count: in 2024, the years from 2009 down to 1920 make 90 rows, and 2024 - 1934 = 90.
  expect(rows).toHaveLength(year - 1934);
  expect(rows[0]).toHaveAccessibleName(String(year - 15));
});
