import { breadCrumbsSlice, setNavigationCrumbs, setTouchCrumbs } from './breadCrumbsSlice';
import { memberLeftAction } from '../session/authSlice';

const { reducer, getInitialState } = breadCrumbsSlice;

test('a touch is stored with its screen', () => {
  const early = reducer(getInitialState(), setTouchCrumbs({ x: 1, screen: 'mine' }));
  expect(early.touch).toEqual([
    { type: 'touch', x: 1, screen: 'NULL+{}', timestamp: expect.any(Number), scale: '750-1334' },
  ]);
  const onCar = reducer(early, setNavigationCrumbs({ key: 'k', name: 'CarDetail', params: { id: 7 } }));
  expect(reducer(onCar, setTouchCrumbs({})).touch[1]!.screen).toBe('CarDetail+{"id":7}');
});

test('only the last thirty touches are stored', () => {
  let state = getInitialState();
  for (let x = 0; x < 31; x += 1) state = reducer(state, setTouchCrumbs({ x }));
  expect([state.touch.length, state.touch[0]]).toEqual([30, expect.objectContaining({ x: 1 })]);
});

test('after a change of member, only the login screen keeps its parameters', () => {
  const lookup = { key: 'a', name: 'MyCarPrice', params: { form: { licensePlate: '12가3456' } } };
  const login = { key: 'b', name: 'EmailLogin', params: { routeName: 'opener' } };
  const trail = [lookup, login].reduce(
    (state, route) => reducer(state, setNavigationCrumbs(route)),
    getInitialState(),
  );
  const { navigation } = reducer(trail, memberLeftAction());
  expect(navigation.map(({ params }) => params)).toEqual([undefined, login.params]);
});
