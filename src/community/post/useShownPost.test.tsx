/*
 * Puts posts in the store and watches two hooks that read the same stored post. It checks that a
 * change of `is_like` and `like_cnt` reaches `useShownLike` without another render of
 * `useShownPost`, while a change of another field does reach `useShownPost`.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';

import { communityDetailSlice } from '@/posts/communityDetailSlice';
import type { CommunityPost } from '@/posts/types';
import { store } from '@/shell/store';

import { useShownLike, useShownPost } from './useShownPost';

const { handleCommunityDetailDataSetAction: setPost } = communityDetailSlice.actions;

const POST: Partial<CommunityPost> = { id_contents: 7, title: '제목', is_like: 'N', like_cnt: 2 };
const hold = (change: Partial<CommunityPost>) =>
  act(() => void store.dispatch(setPost({ ...POST, ...change })));

const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;

test('a like does not render the post again, but a reload of the post does', () => {
  hold({});
  let renders = 0;
  // `renders += 1` gives at least 1, so `&&` goes on to call the hook, and each render is counted.
  const shown = renderHook(() => (renders += 1) && useShownPost('7').post, { wrapper }).result;
  const like = renderHook(() => useShownLike('7'), { wrapper }).result;
  const rendersAtFirst = renders;

  hold({ is_like: 'Y', like_cnt: 3 });
  expect(like.current).toEqual({ isLiked: true, count: 3 });
  expect(renders).toBe(rendersAtFirst);

  hold({ images: ['b'] });
  expect(shown.current).toMatchObject({ images: ['b'] });
});
