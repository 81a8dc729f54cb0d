import { Image, StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

import { HOT_KEY_GAP, useIsWideScreen, useHotKeySize } from './hotKeyLayout';
import { ShrinkingCard } from './ShrinkingCard';

type Props = {
  title: string;
  description: string;
  image: number;
  /** The position among the hot keys, from left to right and from top to bottom. The first one has 0. */
  index: number;
  onPress: () => void;
};

/** One of the large buttons at the top of the home screen. It has a title, a description and a picture. */
export function HotKeyTile({ title, description, image, index, onPress }: Props) {
  const isWide = useIsWideScreen();
  const { width, height } = useHotKeySize();
  const Title = isWide ? Typography.H22 : Typography.H18;
  const Description = isWide ? Typography.L16 : Typography.L12;
  const columnCount = useIsNarrow() ? 1 : 2;
  const isInFirstColumn = index % columnCount === 0;
  const isInFirstRow = index < columnCount;
  const margins = {
    marginLeft: isInFirstColumn ? 0 : HOT_KEY_GAP,
    marginTop: isInFirstRow ? 0 : HOT_KEY_GAP,
  };
  // On the narrowest phones the picture is smaller, so that the texts have enough room.
  const phoneSize = { width: width - 5, height: Math.min(120, height - 45) };
  const picture = isWide ? styles.pcPicture : [styles.phonePicture, phoneSize];

  return (
    <ShrinkingCard style={[{ width, height }, margins]} onPress={onPress}>
      <Image alt="" source={image} resizeMode="contain" style={[styles.picture, picture]} />
      <View style={styles.texts}>
        <Title>{title}</Title>
        <Description color={Colors.base.grey600}>{description}</Description>
      </View>
    </ShrinkingCard>
  );
}

const styles = StyleSheet.create({
  texts: { gap: 2, paddingTop: 14, paddingLeft: 14 },
  picture: { position: 'absolute', right: 0 },
  phonePicture: { bottom: 5 },
  pcPicture: { top: 0, width: 215, maxWidth: '100%', height: 174 },
});
