import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { Dimensions } from 'react-native';

import { memberLeftAction } from '../session/authSlice';

export type ActiveRoute = { key: string; name: string; params?: object; path?: string };
export type NavigationCrumb = ActiveRoute & { type: string; timestamp: number };
type TouchCrumb = { type: string; screen: string; timestamp: number; scale: string };
type QueryCrumb = { type: string };

type BreadCrumbsState = {
  navigation: NavigationCrumb[];
  touch: TouchCrumb[];
  query: QueryCrumb[];
};

const initialState: BreadCrumbsState = { navigation: [], touch: [], query: [] };

const { width, height } = Dimensions.get('screen');
const scale = `${width}-${height}`;

function append<Crumb>(list: Crumb[], crumb: Crumb, maxLength: number): void {
  if (list.length >= maxLength) list.shift();
  list.push(crumb);
}

/** The last screens and touches of the user, for analytics and crash reports. They are not stored on the device. */
export const breadCrumbsSlice = createSlice({
  name: 'breadCrumbs',
  initialState,
  reducers: {
    setNavigationCrumbs: (state, { payload }: PayloadAction<ActiveRoute>) => {
      append(state.navigation, { type: 'navigation', ...payload, timestamp: Date.now() }, 10);
    },
    setTouchCrumbs: (state, { payload }: PayloadAction<object>) => {
      const last = state.navigation.at(-1);
      const screen = `${last?.name ?? 'NULL'}+${JSON.stringify(last?.params ?? {})}`;
      append(state.touch, { type: 'touch', ...payload, screen, timestamp: Date.now(), scale }, 30);
    },
    setQueryCrumbs: (state, { payload }: PayloadAction<object>) => {
      append(state.query, { type: 'query', ...payload }, 30);
    },
  },
  extraReducers: (builder) =>
    // Remove the parameters of the routes, because they may contain the member's data, such as a licence plate. The
    // parameters of the login stay: their `routeName` is the screen that opens after the login.
    builder.addCase(memberLeftAction, ({ navigation }) => ({
      ...initialState,
      navigation: navigation.map((crumb) =>
        'routeName' in (crumb.params ?? {}) ? crumb : { ...crumb, params: undefined },
      ),
    })),
});

export const { setNavigationCrumbs, setTouchCrumbs, setQueryCrumbs } = breadCrumbsSlice.actions;
