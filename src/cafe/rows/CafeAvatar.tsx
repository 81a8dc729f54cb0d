/*
 * Picks between a bundled image and the cafe's own photo, and cuts either one to a circle of the
 * given size.
 */
import { Image, StyleSheet } from 'react-native';

import { Colors } from '@/core/theme';
import { FORUM_STATUS } from '@/posts/forums';
import { CachedImage } from '@/ui/pictures/images';

const CLOSED = require('@/Assets/Images/Cafe/cafe_closed.png');
const DEFAULT = require('@/Assets/Images/Cafe/cafe_default.png');

type Props = { forumState?: number; thumbnail?: string | null; size?: number };

/** The round picture of a cafe. Closed cafes and cafes without a picture have a default one. */
export function CafeAvatar({ forumState, thumbnail, size = 54 }: Props) {
  // Half the size as radius makes a circle: 54 gives 27.
  const circle = { width: size, height: size, borderRadius: size / 2 };
  const isClosed = forumState === FORUM_STATUS.INACTIVE_COMPLETE;
  // A closed cafe gets its own image even if it has a thumbnail. An empty thumbnail counts as
  // none.
  if (isClosed || !thumbnail) return <Image source={isClosed ? CLOSED : DEFAULT} style={circle} />;
  return <CachedImage source={{ uri: thumbnail }} resizeMode="cover" style={[circle, styles.photo]} />;
}

const styles = StyleSheet.create({
  photo: { borderWidth: StyleSheet.hairlineWidth, borderColor: Colors.base.grey300 },
});
