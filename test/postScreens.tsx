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

// A post needs the size of its photos. In tests, React Native's own version of this function never calls `success`.
jest.spyOn(Image, 'getSize').mockImplementation(async (_, success) => success?.(400, 300));

const SCREENS = { CommunityDetail: CommunityDetailScreen, CommentDetail: CommentDetailScreen };

/** Returns the state of the slice that contains the open post and its comments. */
export const getPostState = () => store.getState().communityDetail;

/**
 * Clears the slice of the post, and signs in as the member with this ID. Without an ID, the test continues as a guest.
 */
export function resetPostAndSignInAs(memberId?: number): void {
  store.dispatch(handleCleanUpAction());
  store.dispatch(memberLeftAction());
  if (memberId) store.dispatch(successLoginAction(sessionOf(memberId)));
}

/** Renders a post or a comment thread, and waits until it has loaded. */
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
export const ignoreNextWarning = () =>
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
export const listCommunityWrites = ({ requests }: Service) =>
  requests
    .filter(({ method, url }) => method !== 'GET' && url.pathname.startsWith('/v7/community/'))
    .map(({ method, url, body }) => [`${method} ${url.pathname.slice('/v7/community/'.length)}`, body]);
