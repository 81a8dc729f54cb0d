/*
 * Draws the attendance card from a single number of days. The number is reduced to the stamps on
 * the current card; cells up to that count show the stamp picture, and later ones show a ring with
 * their number or BOOST. On a complete card, a third row follows, partly cut off and covered by a
 * white fade.
 */
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { verticalGradient } from '@/ui/layout/gradient';
import { useShrinkToFit } from '@/ui/layout/useIsNarrow';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import { getRoulettePictureSource } from './roulettePictureSource';

const DAYS_TO_BOOST = 10;
const CELLS_PER_ROW = 5;

/**
 * Zero needs its own check, because 0 % 10 is also 0 and a member without any day would get a full
 * card. 10 and 20 are complete, 11 is not.
 */
export const isCardComplete = (days: number) => days > 0 && days % DAYS_TO_BOOST === 0;

/** Shows ten circles, one for each day until the next boost roulette. A day gets a stamp when the member has played. */
export function StampCard({ days }: { days: number }) {
  const isComplete = isCardComplete(days);
  // The remainder alone would empty a complete card: 20 % 10 is 0, but 10 stamps are due. 23 days
  // give 3.
  const stamps = isComplete ? DAYS_TO_BOOST : days % DAYS_TO_BOOST;
  // Below a complete card, the first row of the next card appears.
  const cellCount = isComplete ? DAYS_TO_BOOST + CELLS_PER_ROW : DAYS_TO_BOOST;
  // Cells count from 1 to match the days. Cells 11 to 15 exist only on a complete card, where they
  // exceed the 10 stamps and get an empty ring.
  const cells = Array.from({ length: cellCount }, (_, index) => index + 1);
  return (
    <View
      accessible
      role="img"
      aria-label={`출석 도장 ${DAYS_TO_BOOST}개 중 ${stamps}개`}
      style={[styles.card, { height: isComplete ? 145 : 110 }, useShrinkToFit()]}
    >
      {cells.map((day) => (
        <View key={day} style={styles.cell}>
          {day <= stamps ? (
            <CachedImage
              testID="stamp"
              source={getRoulettePictureSource('attended.png')}
              style={styles.stamp}
            />
          ) : (
            <View style={[styles.stamp, styles.ring]}>
              {day < DAYS_TO_BOOST && <Typography.L14 color={Colors.base.grey400}>{day}</Typography.L14>}
              {day === DAYS_TO_BOOST && (
                <Typography.L11 isBold color={Colors.primary.red_kavrin}>
                  BOOST
                </Typography.L11>
              )}
            </View>
          )}
        </View>
      ))}
      {isComplete && <View style={styles.fade} />}
    </View>
  );
}

/**
 * Two rows of 50 and a gap of 10 give the height 110. At 145, 25 of the third row stays visible.
 * The cell width of 20% must agree with `CELLS_PER_ROW`.
 */
const styles = StyleSheet.create({
  card: {
    width: 290,
    maxWidth: '100%',
    flexDirection: 'row',
    flexWrap: 'wrap',
    rowGap: 10,
    overflow: 'hidden',
  },
  cell: { width: '20%', alignItems: 'center' },
  stamp: { width: 50, height: 50 },
  ring: {
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 25,
    borderColor: Colors.base.grey300,
  },
  fade: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: 30,
    ...verticalGradient('#ffffff00', Colors.base.white),
  },
});
