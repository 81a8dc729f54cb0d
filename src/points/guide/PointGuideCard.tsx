/*
 * Draws a numbered guide card, and a skeleton to show in its place during loading. Both sit in
 * `CardFrame`, which derives the height from the window, so a card takes exactly the space its
 * skeleton held. A press on the card's button logs an event and calls `navigateTo`.
 */
import type { ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View, type DimensionValue } from 'react-native';

import { airbridgeEvent } from '@/core/analytics/eventLog';
import { WEB_MAX_WIDTH } from '@/core/config/constants';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Skeleton } from '@/ui/layout/Placeholders';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import { getPictureSource } from '../pictureSource';

export type PointGuideCardProps = {
  /** Counts from 1. */
  index: number;
  /**
   * Also serves as the card's heading for screen readers.
   */
  title: string;
  /** The picture's path on the image host, and its size in relation to the card. */
  image: [path: string, size: { width: DimensionValue; height: DimensionValue }];
  /**
   * Called on each render of the card, so amounts that arrive later appear in the text.
   */
  description: () => ReactNode;
  /**
   * Also logged as the action of the click event, so a new label changes the analytics data too.
   */
  buttonTitle: string;
  navigateTo: () => void;
};

/** Explains one way to earn points, with a button that opens the screen for it. */
export function PointGuideCard({
  index,
  title,
  image,
  description,
  buttonTitle,
  navigateTo,
}: PointGuideCardProps) {
  // The number gets a fixed "0" in front: 1 reads "01". It stays at two digits for an index from 1
  // to 9.
  const [path, size] = image;
  return (
    <CardFrame>
      <View style={styles.head}>
        <Typography.H14 color={Colors.primary.red_kavrin}>{`0${index}`}</Typography.H14>
        <Typography.H18 role="heading" style={styles.title}>
          {title}
        </Typography.H18>
      </View>
      <CachedImage source={getPictureSource(path)} resizeMode="contain" style={[styles.picture, size]} />
      <Typography.P13 color={Colors.base.grey800} style={styles.description}>
        {description()}
      </Typography.P13>
      <EventButton
        style={styles.button}
        events={[airbridgeEvent('point_info_click', { action: buttonTitle })]}
        onPress={navigateTo}
      >
        <Typography.L14 isBold color={Colors.base.white}>
          {buttonTitle}
        </Typography.L14>
      </EventButton>
    </CardFrame>
  );
}

/**
 * Reuses the button's style for its size; `blank` comes second so that its lighter grey wins.
 */
export const PointGuideSkeleton = () => (
  <CardFrame>
    <Skeleton width={120} height={40} />
    <Skeleton width={110} height={90} />
    <Skeleton width={220} height={32} />
    <View style={[styles.button, styles.blank]} />
  </CardFrame>
);

/** The white box of a card. */
function CardFrame({ children }: { children: ReactNode }) {
  // The height must be definite because the pictures' heights are percentages of it. In a window
  // 360 wide, below the limit, it is 360 × 0.82 = 295.2, or 360 × 1.6 = 576 on an enlarged page.
  // Above the limit it is 574, whether enlarged or not.
  const { width } = useWindowDimensions();
  const isPageEnlarged = useIsNarrow();
  const isWideWindow = width > WEB_MAX_WIDTH;
  // Texts need more lines on an enlarged page.
  const phoneHeight = width * (isPageEnlarged ? 1.6 : 0.82);
  return <View style={[styles.card, { height: isWideWindow ? 574 : phoneHeight }]}>{children}</View>;
}

/**
 * The frame spreads its children over the fixed height with `space-between`. The description's
 * negative margins take back 10 of the 16 padding on each side, which gives its lines more width.
 */
const styles = StyleSheet.create({
  card: {
    alignItems: 'center',
    justifyContent: 'space-between',
    padding: 16,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: Colors.base.grey200,
  },
  head: { alignItems: 'center', gap: 2 },
  title: { textAlign: 'center' },
  picture: { marginLeft: 10 },
  description: { marginHorizontal: -10, textAlign: 'center' },
  button: {
    width: '100%',
    height: 46,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 4,
    backgroundColor: Colors.base.grey900,
  },
  blank: { backgroundColor: Colors.base.grey200 },
});
