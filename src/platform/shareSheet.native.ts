/*
 * Opens the phone's share sheet and translates its answer; a failure of `Share.share` reaches the
 * caller.
 */
import { Share } from 'react-native';

import type { ShareSheet } from './shareSheet';

export const shareSheet: ShareSheet = {
  open: async (message) => {
    const result = await Share.share({ message });
    return result.action === Share.sharedAction
      ? { outcome: 'shared', target: result.activityType ?? '' }
      : { outcome: 'dismissed' };
  },
};
