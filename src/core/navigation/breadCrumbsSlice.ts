import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { otherMemberAction } from '../session/authSlice';

export type ActiveRoute = { key: string; name: string; params?: object; path?: string };
export type NavigationCrumb = ActiveRoute & { type: string; timestamp: number };

const MOST_CRUMBS = 10;

/** Where the user has been, in memory only. */
export const breadCrumbsSlice = createSlice({
  name: 'breadCrumbs',
  initialState: { navigation: [] as NavigationCrumb[] },
  reducers: {
    setNavigationCrumbs: ({ navigation }, { payload }: PayloadAction<ActiveRoute>) => {
      if (navigation.length >= MOST_CRUMBS) navigation.shift();
      navigation.push({ type: 'navigation', ...payload, timestamp: Date.now() });
    },
  },
  extraReducers: (builder) =>
    // Parameters may tell a member's plate. The login that has just ended still needs those of its gate.
    builder.addCase(otherMemberAction, ({ navigation }) => ({
      navigation: navigation.map((crumb) =>
        'routeName' in (crumb.params ?? {}) ? crumb : { ...crumb, params: undefined },
      ),
    })),
});

export const { setNavigationCrumbs } = breadCrumbsSlice.actions;
