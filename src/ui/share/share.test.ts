/*
 * Runs `onShare` and `createCommunityShortLink` against a replaced share sheet, replaced analytics
 * and a test service. The outcome given to the sheet decides which path `onShare` takes, and the
 * tests then check the reported event, the close handler, the toast or the request.
 */
import { storage } from '@/core/state/storage';
import { firebase } from '@/platform/firebase';
import { shareSheet, type ShareOutcome } from '@/platform/shareSheet';
import { Toast } from '@/ui/overlays/Toast';
import { runService } from '@test/service';

import { createCommunityShortLink, onShare } from './share';

import '@/shell/store';

// The spies sit on shared objects, so without this an outcome would carry over into the next test.
afterEach(() => jest.restoreAllMocks());

const service = runService({
  overrides: [
    {
      role: 'main',
      method: 'POST',
      path: 'v7.1/links/share/community',
      handle: () => ({ body: { data: { link_uri: 'https://s.example.com/1' } } }),
    },
  ],
});

const HOST = 'https://m.kavrin.localhost';

/**
 * Makes the sheet end with the given outcome at once, and returns the mocks for the expectations.
 */
function watch(outcome: ShareOutcome) {
  return {
    open: jest.spyOn(shareSheet, 'open').mockResolvedValue(outcome),
    logEvent: jest.spyOn(firebase, 'logEvent').mockResolvedValue(),
    handleModalClose: jest.fn(),
  };
}

// The item id comes from the path: its parts after the first are joined by `|`, and a query stays
// attached. For `bestshot`, a fixed word takes the place of the 13.
test.each([
  ['community', '/community/12/345?from=share', '12|345?from=share'],
  ['bestshot', '/community/13/345', '내차사진|345'],
  ['car', '/car/77', '77'],
  ['car-match', '/car-match/77/78', '77|78'],
])('a shared %s is reported by its item id', async (contentType, path, itemId) => {
  const { logEvent } = watch({ outcome: 'shared', target: 'messages' });
  await onShare({ contentType, url: HOST + path });
  const parameters = { method: 'messages', content_type: contentType, item_id: itemId };
  // Comparing the whole list of calls also proves that the event is logged only once.
  expect(logEvent.mock.calls).toEqual([['share', parameters]]);
});

// Each row has one reason to log nothing: the sheet was dismissed, the path `/event/77` doesn't
// contain `car`, or the content type is `referrer` although the path would fit.
test.each<[string, ShareOutcome, string, string]>([
  ['a dismissed sheet', { outcome: 'dismissed' }, 'car', '/car/77'],
  ['a link without the word', { outcome: 'shared', target: '' }, 'car', '/event/77'],
  ['a referral', { outcome: 'shared', target: '' }, 'referrer', '/car/77'],
])('%s is not reported, but the handler is still called', async (_, outcome, contentType, path) => {
  const { open, logEvent, handleModalClose } = watch(outcome);
  await onShare({ contentType, url: HOST + path, title: '제목', handleModalClose });
  // The title and the link form one text on two lines, and the link is also passed separately.
  expect(open).toHaveBeenCalledWith(`제목\n${HOST}${path}`, HOST + path);
  expect(handleModalClose).toHaveBeenCalledTimes(1);
  expect(logEvent).not.toHaveBeenCalled();
});

test('if the share sheet cannot open, a toast shows the reason', async () => {
  jest.spyOn(shareSheet, 'open').mockRejectedValue(new Error('no sheet'));
  jest.spyOn(console, 'error').mockImplementation();
  const show = jest.spyOn(Toast, 'show');
  // The failure must not leave `onShare`: a rejection here would end the test before the toast is
  // checked.
  await onShare({ url: HOST });
  expect(show).toHaveBeenCalledWith('no sheet');
});

test('the request for the short link of a post contains the device ID', async () => {
  // The ID has to be stored before the call, because the request is expected to carry it as a
  // header.
  await storage.setItem('deviceIdFromOrvik', 'device-1');
  expect(await createCommunityShortLink({ id_content: 5 })).toBe('https://s.example.com/1');
  const request = service.current.requests.at(-1)!;
  expect(request.headers['x-orvik-device-id']).toBe('device-1');
  // The caller passes only `id_content`. The other two fields are added on the way.
  expect(request.body).toEqual({
    id_content: 5,
    from: 'community_post',
    event_category: 'community_post_share',
  });
});
