import { StyleSheet, View } from 'react-native';

import { CarStatusTag } from './CarStatusTag';
import { RatingBadge } from './RatingBadge';
import { getSaleStateDisplay } from './saleStates';

type Props = { rating?: number | null; statusNum?: number };

/** The labels at the top of a card: the rating and the sale state. Some sale states show only one of them. */
export function CarRatingStatusRow({ rating, statusNum }: Props) {
  const { hasRating, hasTag } = getSaleStateDisplay(statusNum);
  return (
    <View style={styles.row}>
      {hasRating && <RatingBadge rating={rating} />}
      {hasTag && <CarStatusTag statusNum={statusNum} />}
    </View>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: 'row', flexWrap: 'wrap', gap: 4 } });
