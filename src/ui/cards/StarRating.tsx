/*
 * Turns a number into a row of five star icons, yellow up to the rating and grey after it, which
 * screen readers get as a single image with a label.
 */
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';

const POSITIONS = [1, 2, 3, 4, 5];

/** Shows a rating as five stars. Only whole stars are filled: 4.7 fills four. */
export function StarRating({ rating }: { rating: number }) {
  // The limits keep the icons and the label in agreement: -1 gives 0 and 7 gives 5.
  const fullStars = Math.min(Math.max(Math.floor(rating), 0), POSITIONS.length);
  return (
    <View style={styles.row} accessible role="img" aria-label={`별점 5점 만점에 ${fullStars}점`}>
      {POSITIONS.map((position) => (
        <Icon
          key={position}
          name="star"
          size={14}
          color={position <= fullStars ? Colors.yellow.yellow_40_review : Colors.base.grey300}
        />
      ))}
    </View>
  );
}

/**
 * Five stars of 14 points take 70 of the 102, which leaves four gaps of 8.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'space-between', width: 102 },
});
