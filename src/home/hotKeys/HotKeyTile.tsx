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
  /** Place in the grid of two columns, from 0. */
  index: number;
  onPress: () => void;
};

export function HotKeyTile({ title, description, image, index, onPress }: Props) {
  const isWide = useIsWideScreen();
  const { width, height } = useHotKeySize();
  const Title = isWide ? Typography.H22 : Typography.H18;
  const Description = isWide ? Typography.L16 : Typography.L12;
  const columns = useIsNarrow() ? 1 : 2;
  const place = { marginLeft: index % columns && HOT_KEY_GAP, marginTop: index < columns ? 0 : HOT_KEY_GAP };
  // On the narrowest phones the picture gives way to the texts.
  const phoneSize = { width: width - 5, height: Math.min(120, height - 45) };
  const picture = isWide ? styles.pcPicture : [styles.phonePicture, phoneSize];

  return (
    <ShrinkingCard style={[{ width, height }, place]} onPress={onPress}>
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
