import { breadCrumbsSlice, setNavigationCrumbs } from './breadCrumbsSlice';
import { otherMemberAction } from '../session/authSlice';

const { reducer, getInitialState } = breadCrumbsSlice;

test('of the screens of a former member only the gate of the login keeps its parameters', () => {
  const lookup = { key: 'a', name: 'MyCarPrice', params: { form: { licensePlate: '12가3456' } } };
  const login = { key: 'b', name: 'EmailLogin', params: { routeName: 'opener' } };
  const trail = [lookup, login].reduce(
    (state, route) => reducer(state, setNavigationCrumbs(route)),
    getInitialState(),
  );
  const { navigation } = reducer(trail, otherMemberAction());
  expect(navigation.map(({ params }) => params)).toEqual([undefined, login.params]);
});
