/*
 * Shows up to six random photos from the HOT list as a grid of square tiles in two columns. The
 * query result and the photos picked from it are kept together as one selection, so a new render
 * does not shuffle the tiles again; only a new query result leads to a new pick. Tiles and loading
 * placeholders share one size calculation, so the layout stays put when the photos arrive.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';
import { pushUnlessFocused } from '@/core/navigation/navigation';
import { COMMUNITY_DETAIL } from '@/core/navigation/routeNames';
import { useRetainedState } from '@/core/state/retainedState';
import { Colors } from '@/core/theme';
import { getShuffledList } from '@/core/utils';
import { BEST_SHOT_TAG, isSamePost } from '@/posts/postFacts';
import { useFetchCommunityDetailList } from '@/posts/postQueries';
import type { CommunityPostSummary } from '@/posts/types';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { Skeleton } from '@/ui/layout/Placeholders';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { CachedImage } from '@/ui/pictures/images';

const MAX_TILES = 6;
/** Points: the margins on both sides, and the gap between the two columns. */
const HORIZONTAL_SPACE = 48;

const HOT_PHOTOS = {
  queryKey: ['bestshot', 'hotPreview'],
  page: 1,
  params: { types: COMMUNITY_TOPIC_TYPE.bestshot, tags: BEST_SHOT_TAG, is_hot: 'Y' },
} as const;

/** Some HOT photos of members' cars, chosen at random. The photo of the open post is not among them. */
export const BestshotGrid = memo(function BestshotGrid({ contentId }: { contentId: number }) {
  const { data, isLoading } = useFetchCommunityDetailList(HOT_PHOTOS);
  // The open post is removed before the cut, so seven results that include it still fill six
  // tiles. `filter` also makes a new array, so shuffling cannot reorder the query's own data.
  function pickRandomPhotos(): CommunityPostSummary[] {
    const otherPosts = (data ?? []).filter((item) => !isSamePost(item, contentId));
    return getShuffledList(otherPosts).slice(0, MAX_TILES);
  }
  const [selection, setSelection] = useRetainedState('photos', () => ({ data, photos: pickRandomPhotos() }));
  // While `data` is undefined this is falsy, and the earlier selection stays. Storing `data` along
  // with the photos makes the two equal on the next render; without it, the update during
  // rendering would repeat endlessly.
  const hasNewData = data && data !== selection.data;
  if (hasNewData) setSelection({ data, photos: pickRandomPhotos() });
  const { photos } = selection;
  if (photos.length === 0 && !isLoading) return null;
  return (
    <View style={styles.grid}>
      {isLoading && Array.from({ length: MAX_TILES }, (_, index) => <LoadingTile key={index} />)}
      {photos.map((item) => (
        <BestshotTile key={item.id_contents} item={item} />
      ))}
    </View>
  );
});

/**
 * On a screen 390 points wide a side is (390 - 48) / 2 = 171. Two tiles take 342 of the 350 points
 * left between margins of 20, so `space-between` leaves a gap of 8, the same as `rowGap`.
 */
const useTileSide = () => (useScreenSize().width - HORIZONTAL_SPACE) / 2;

function LoadingTile() {
  const side = useTileSide();
  return <Skeleton width={side} height={side} />;
}

/** The first photo of a post. A tap opens the post. */
function BestshotTile({ item: { id_contents, title, image } }: { item: CommunityPostSummary }) {
  const side = useTileSide();
  const size = { width: side, height: side };

  function openPost(): void {
    pushUnlessFocused(COMMUNITY_DETAIL, { type: COMMUNITY_TOPIC_TYPE.bestshot, contentId: id_contents });
    logAction('topic_bestshot_post_click', '내차사진 게시글 클릭', { from: '관련글' });
  }

  // A post without a photo still takes up the width of a tile, so the tiles after it keep their
  // columns.
  if (!image?.[0]) return <View style={{ width: side }} />;
  return (
    <EventButton aria-label={title ?? undefined} onPress={openPost}>
      <CachedImage source={{ uri: image[0] }} resizeMode="cover" style={[size, styles.photo]} />
      {image.length > 1 && (
        <View style={styles.more}>
          <Icon name="photos_stacked" size={12} color={Colors.base.white} accessibilityLabel="사진 여러 장" />
        </View>
      )}
    </EventButton>
  );
}

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', rowGap: 8, marginTop: 16 },
  photo: { borderRadius: 4 },
  // The dark background makes the white icon visible on a bright photo.
  more: { position: 'absolute', top: 7, left: 7, padding: 3, borderRadius: 4, backgroundColor: '#18181860' },
});
