/*
 * Draws a star and a rating in red on a light red chip. The rating goes to `addDecimalZero`
 * without a check here, so the badge is drawn even if the rating is missing.
 */
import { StyleSheet, View } from 'react-native';

import { addDecimalZero } from '@/core/format';
import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';
import { Typography } from '@/ui/text/Typography';

import { chipStyle, LIGHT_RED } from './chip';

/** A small label with a star and the average rating of a car. */
export function RatingBadge({ rating }: { rating?: number | null }) {
  return (
    <View style={styles.badge}>
      <Icon name="star_rating" size={10} color={Colors.primary.red_kavrin} accessibilityLabel="평점" />
      <Typography.L10 isBold color={Colors.primary.red_kavrin}>
        {addDecimalZero(rating)}
      </Typography.L10>
    </View>
  );
}

/**
 * The spread copies `chipStyle`, so the gap and the colour set here do not reach the other labels
 * that share it.
 */
const styles = StyleSheet.create({ badge: { ...chipStyle, gap: 2, backgroundColor: LIGHT_RED } });
