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

function append<Crumb>(list: Crumb[], crumb: Crumb, bound: number): void {
  if (list.length >= bound) list.shift();
  list.push(crumb);
}

/** Where the user has been, in memory only. */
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
    // Parameters may tell a member's plate. The login that has just ended still needs those of its gate.
    builder.addCase(memberLeftAction, ({ navigation }) => ({
      ...initialState,
      navigation: navigation.map((crumb) =>
        'routeName' in (crumb.params ?? {}) ? crumb : { ...crumb, params: undefined },
      ),
    })),
});

export const { setNavigationCrumbs, setTouchCrumbs, setQueryCrumbs } = breadCrumbsSlice.actions;
