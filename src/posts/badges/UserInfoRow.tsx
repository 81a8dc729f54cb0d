import { StyleSheet, View } from 'react-native';

import { AUTH_TYPE } from '@/core/config/constants';
import { Colors } from '@/core/theme';
import { CachedImage } from '@/ui/pictures/images';
import { useImageSize } from '@/ui/pictures/imageSize';
import { Typography } from '@/ui/text/Typography';

const HEIGHT = 16;

type Props = {
  auth?: string | null;
  level?: number | null;
  nickname?: string | null;
  /** The addresses of the pictures for the author's car brands. */
  userBrands?: readonly string[];
};

/**
 * Shows the author of a comment or of a post in a list. Authors of the media partner have a badge in place of a name.
 */
export const UserInfoRow = ({ auth, level, nickname, userBrands = [] }: Props) => (
  <View style={styles.row}>
    {userBrands.length > 0 && (
      <View style={styles.badges}>
        {userBrands.map((uri, index) => (
          <BrandImage key={index} uri={uri} />
        ))}
      </View>
    )}
    {auth !== AUTH_TYPE.EXPERT && (
      <Typography.L12 color={Colors.base.grey800} numberOfLines={1} style={styles.nickname}>
        {nickname}
      </Typography.L12>
    )}
    {auth === AUTH_TYPE.NORMAL && !!level && (
      <Typography.L12 color={Colors.base.grey600} style={styles.level}>{`Lv. ${level}`}</Typography.L12>
    )}
  </View>
);

/** Shows nothing until the size of the picture is known. */
function BrandImage({ uri }: { uri: string }) {
  const [width, height] = useImageSize(uri);
  if (!width || !height) return null;
  return (
    <CachedImage
      source={{ uri }}
      resizeMode="contain"
      style={{ width: (HEIGHT * width) / height, height: HEIGHT }}
    />
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', flexShrink: 1, minHeight: HEIGHT },
  badges: { flexDirection: 'row', gap: 2, marginRight: 3 },
  nickname: { flexShrink: 1 },
  level: { flexShrink: 0, marginLeft: 4 },
});
