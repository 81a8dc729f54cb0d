import { MOBILE_WEB_URL } from '@/core/config/environment';
import * as navigation from '@/core/navigation/navigation';

import { openLinkInPost } from './openLinkInPost';

const push = jest.spyOn(navigation, 'push').mockImplementation();
const dispatch = jest.spyOn(navigation, 'navigationDispatch').mockImplementation();

beforeEach(() => jest.clearAllMocks());

test.each([MOBILE_WEB_URL.pro, MOBILE_WEB_URL.dev])('a link to a post on %s opens it in the app', (site) => {
  openLinkInPost(`${site}/community/12/77`);
  expect(dispatch.mock.calls[0]![0].payload).toMatchObject({
    name: 'CommunityDetail',
    params: { type: '12', contentId: '77' },
  });
});

test.each(['https://example.com/a', `${MOBILE_WEB_URL.pro}@example.com/community/12/77`])(
  '%s opens as a web page',
  (url) => {
    openLinkInPost(url);
    expect(push).toHaveBeenCalledWith('Web', { url, title: '카브린' });
  },
);

test.each(['javascript:alert(1)', ' JaVa\nScript:alert(1)', '\u0001data:text/html,<p>', 'vbscript:MsgBox'])(
  '%j is not opened',
  (link) => {
    openLinkInPost(link);
    expect([...push.mock.calls, ...dispatch.mock.calls]).toEqual([]);
  },
);
