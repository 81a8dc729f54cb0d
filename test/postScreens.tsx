import { fireEvent, screen } from '@testing-library/react-native';
import { Image } from 'react-native';

import CommentDetailScreen from '@/community/comments/CommentDetailScreen';
import CommunityDetailScreen from '@/community/post/CommunityDetailScreen';
import { handleCleanUpAction, memberLeftAction, successLoginAction } from '@/core/session/authSlice';
import { store } from '@/shell/store';
import type { Service } from '@service/server';

import { actAndSettle, renderStack } from './renderStack';
import { settled } from './settled';
import { sessionOf } from './signInAs';

// The preset's own mock of this call does not fit React Native's.
jest.spyOn(Image, 'getSize').mockImplementation(async (_, success) => success?.(400, 300));

const SCREENS = { CommunityDetail: CommunityDetailScreen, CommentDetail: CommentDetailScreen };

export const detail = () => store.getState().communityDetail;

/** Begins with an empty slice, as this member or as a guest. */
export function startAs(memberId?: number): void {
  store.dispatch(handleCleanUpAction());
  store.dispatch(memberLeftAction());
  if (memberId) store.dispatch(successLoginAction(sessionOf(memberId)));
}

export async function openPost(
  params: object,
  route: keyof typeof SCREENS = 'CommunityDetail',
): Promise<void> {
  await renderStack(route, SCREENS[route], params, { others: SCREENS });
  await settled();
}

/** A post hands a callback to those that it opens, which React Navigation advises against. */
export const ignoreCallbackAdvice = () =>
  void jest.spyOn(console, 'warn').mockImplementationOnce(() => undefined);

/** Presses the button of that name, or the one at `index` of several. */
export async function press(name: string | RegExp, index = -1): Promise<void> {
  const buttons = await screen.findAllByRole(/button|link/, { name });
  await actAndSettle(() => fireEvent.press(buttons.at(index)!));
}

/** What was posted, put and deleted on posts: the method with the path after the topic, and the body. */
export const writesTo = ({ requests }: Service) =>
  requests
    .filter(({ method, url }) => method !== 'GET' && url.pathname.startsWith('/v7/community/'))
    .map(({ method, url, body }) => [`${method} ${url.pathname.slice('/v7/community/'.length)}`, body]);
