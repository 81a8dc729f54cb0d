import { StyleSheet, View } from 'react-native';

import { CachedImage } from '@/ui/pictures/images';
import { useImageSize } from '@/ui/pictures/imageSize';
import { Typography } from '@/ui/text/Typography';

const HEIGHT = 14;

export type BrandBadgeItem = { image?: string; badge_image?: string; brand_name?: string };

/** Shows the badge of one brand. Its picture is square until the size of the file is known. */
function BrandBadge({ item }: { item: BrandBadgeItem }) {
  const uri = item.badge_image || item.image;
  const [width, height] = useImageSize(uri);
  const aspectRatio = width && height ? width / height : 1;
  return (
    <View style={styles.badge}>
      <CachedImage
        source={{ uri }}
        resizeMode="contain"
        style={{ width: HEIGHT * aspectRatio, height: HEIGHT }}
      />
      {!!item.brand_name && <Typography.L10>{item.brand_name}</Typography.L10>}
    </View>
  );
}

/** Shows a badge for each car brand that a member owns. */
export function BrandBadgeList({ badgeImages }: { badgeImages: readonly BrandBadgeItem[] }) {
  if (badgeImages.length === 0) return null;
  return (
    <View style={styles.badge}>
      {badgeImages.map((item, index) => (
        <BrandBadge key={index} item={item} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({ badge: { flexDirection: 'row', alignItems: 'center', gap: 2 } });
