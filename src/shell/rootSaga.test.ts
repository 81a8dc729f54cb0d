import * as navigation from '@/core/navigation/navigation';
import { expireSessionAction, memberLeftAction } from '@/core/session/authSlice';
import { errorReporter } from '@/platform/errorReporter';
import { communityDetailSlice } from '@/posts/communityDetailSlice';
import { runService } from '@test/service';
import { settled } from '@test/settled';
import { untilState } from '@test/untilState';

import { store } from './store';

runService();

const { actions } = communityDetailSlice;
const POST = { type: 13, id: 1005 };
const loadPost = () => store.dispatch(actions.handleCommunityDetailDataLoadAction(POST));
const shownPost = () => store.getState().communityDetail.communityDetailData.id_contents;

beforeEach(() => store.dispatch(memberLeftAction()));

test('an uncaught error ends only the saga that has thrown it, and is reported', async () => {
  const report = jest.spyOn(errorReporter, 'captureException').mockReturnValue();
  const fault = new Error('a fault');
  const open = jest.spyOn(navigation, 'navigationDispatch').mockImplementationOnce(() => {
    throw fault;
  });
  const expired = expireSessionAction('v7/user/info');

  loadPost();
  store.dispatch(expired);
  expect(report.mock.calls).toEqual([[fault, { extras: { workflow: 'askToSignIn', action: expired.type } }]]);
  await untilState(() => shownPost() === POST.id);

  store.dispatch(expired);
  expect(open).toHaveBeenCalledTimes(2);
  expect(report).toHaveBeenCalledTimes(1);
});

test('a request of the previous member is cancelled when another one signs in', async () => {
  loadPost();
  store.dispatch(memberLeftAction());
  await settled();
  expect(shownPost()).toBeUndefined();
  loadPost();
  await untilState(() => shownPost() === POST.id);
});
