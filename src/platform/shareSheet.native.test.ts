/*
 * Checks how React Native's share result becomes the app's outcome: a missing `activityType` turns
 * into an empty target, and a dismissal has no target at all.
 */
import { Share } from 'react-native';

import { shareSheet } from './shareSheet.native';

test.each([
  [
    { action: Share.sharedAction, activityType: 'messages' },
    { outcome: 'shared', target: 'messages' },
  ],
  [
    { action: Share.sharedAction, activityType: undefined },
    { outcome: 'shared', target: '' },
  ],
  [{ action: Share.dismissedAction, activityType: undefined }, { outcome: 'dismissed' }],
])('if the phone returns %j, the outcome is %j', async (answer, outcome) => {
  const share = jest.spyOn(Share, 'share').mockResolvedValue(answer);
  expect(await shareSheet.open('제목\n링크', '링크')).toEqual(outcome);
  // The link isn't passed on separately, since the message already contains it.
  expect(share).toHaveBeenLastCalledWith({ message: '제목\n링크' });
});
