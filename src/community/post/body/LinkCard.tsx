/*
 * Shows a link as a card with a picture or a link icon, an optional title and the address. A tap
 * goes to `openLinkInPost`, unless the screen that holds the card has already lost focus. On a
 * narrow screen the card gets the `stacked` style and the title may take several lines.
 */
import { NavigationContext } from '@react-navigation/native';
import { use } from 'react';
import { StyleSheet, View } from 'react-native';

import { Colors, colorTheme } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { stacked, useIsNarrow } from '@/ui/layout/useIsNarrow';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import { openLinkInPost } from './openLinkInPost';

type Props = { title?: string | null; image?: string | null; link: string };

/** A link in a post or a comment, with the title and the image of the linked page. */
export function LinkCard({ title, image, link }: Props) {
  const isNarrow = useIsNarrow();
  // Reads the context directly, because `useNavigation` throws where there is no navigator. Here
  // the value is then just undefined, `isFocused() === false` does not hold, and the link still
  // opens.
  const navigation = use(NavigationContext);

  function openOnce(): void {
    // The second tap of a double tap must do nothing. By then, the linked page covers this screen.
    const isCovered = navigation?.isFocused() === false;
    if (!isCovered) openLinkInPost(link);
  }

  // An empty image string counts as no image and gets the icon, so `CachedImage` does not receive
  // an empty address.
  return (
    <EventButton accessibilityRole="link" style={[styles.card, isNarrow && stacked]} onPress={openOnce}>
      {image ? (
        <CachedImage source={{ uri: image }} resizeMode="cover" style={styles.thumbnail} />
      ) : (
        <View style={[styles.thumbnail, styles.noPicture]}>
          <Icon name="link" color={Colors.base.grey500} />
        </View>
      )}
      <View style={styles.texts}>
        {!!title && <Typography.H14 numberOfLines={isNarrow ? undefined : 1}>{title}</Typography.H14>}
        <Typography.L12 isUnderline numberOfLines={1} color={colorTheme.extendedBlue.blue400}>
          {link}
        </Typography.L12>
      </View>
    </EventButton>
  );
}

/**
 * The card's height and both sides of the thumbnail are 66, so the picture fills the left end of
 * the row; change them together.
 */
const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    height: 66,
    borderRadius: 4,
    overflow: 'hidden',
    backgroundColor: Colors.base.grey100,
  },
  thumbnail: { width: 66, height: 66 },
  noPicture: { alignItems: 'center', justifyContent: 'center', backgroundColor: Colors.base.grey200 },
  texts: { flex: 1, alignSelf: 'stretch', justifyContent: 'center', gap: 8, paddingHorizontal: 12 },
});
