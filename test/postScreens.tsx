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

// The Jest preset mocks this function, too, but its mock never calls `success`.
jest.spyOn(Image, 'getSize').mockImplementation(async (_, success) => success?.(400, 300));

const SCREENS = { CommunityDetail: CommunityDetailScreen, CommentDetail: CommentDetailScreen };

/** Returns the slice with the post that is open. */
export const detail = () => store.getState().communityDetail;

/** Clears the slice of the post, and signs in as this member. Without an ID, the user is a guest. */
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

/**
 * Ignores the next warning. React Navigation prints one if a route parameter is a function, and a post passes a function to
 * each post that it opens.
 */
export const ignoreCallbackAdvice = () =>
  void jest.spyOn(console, 'warn').mockImplementationOnce(() => undefined);

/** Presses a button or link. If several have this name, it presses the last one, or the one at `index`. */
export async function press(name: string | RegExp, index = -1): Promise<void> {
  const buttons = await screen.findAllByRole(/button|link/, { name });
  await actAndSettle(() => fireEvent.press(buttons.at(index)!));
}

/**
 * Returns all requests that have changed posts or comments. Each is a pair: the method with the end of the path, such as
 * "PUT 13/1132", and the body.
 */
export const writesTo = ({ requests }: Service) =>
  requests
    .filter(({ method, url }) => method !== 'GET' && url.pathname.startsWith('/v7/community/'))
    .map(({ method, url, body }) => [`${method} ${url.pathname.slice('/v7/community/'.length)}`, body]);
