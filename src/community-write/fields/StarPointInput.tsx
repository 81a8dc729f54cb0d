import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import type { StarField } from '@/posts/editorState';
import { FieldRow } from '@/posts/inputs/FieldRow';
import { Icon } from '@/ui/icons/Icon';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

import { useStarRating } from './postFields';

const STAR_GAP = 9;

type Props = {
  /** Screen readers read this text before the number of stars. */
  label: string;
  field: StarField;
  numOfStars?: number;
  isPointShow?: boolean;
  /** True if the score is on the left of the stars. The input is then only as wide as its content. */
  isReverse?: boolean;
};

/** A row of stars with which the user gives a score. */
export function StarPointInput({
  label,
  field,
  numOfStars = 5,
  isPointShow = false,
  isReverse = false,
}: Props) {
  const [storedScore, storeScore] = useStarRating(field);
  const [score, setScore] = useState(storedScore);
  const isNarrow = useIsNarrow();
  // When a draft is restored, the stored score changes. Then show the new one.
  const [lastStoredScore, setLastStoredScore] = useState(storedScore);
  if (storedScore !== lastStoredScore) {
    setLastStoredScore(storedScore);
    if (storedScore) setScore(storedScore);
  }

  function rate(stars: number): void {
    setScore(stars);
    storeScore(stars);
  }

  return (
    <View style={[styles.input, isReverse ? styles.reversed : styles.filling]}>
      <View role="radiogroup" aria-label={label} style={styles.stars}>
        {Array.from({ length: numOfStars }, (_, index) => index + 1).map((stars) => (
          <Pressable
            key={stars}
            role="radio"
            aria-label={`${label} ${stars}점`}
            aria-checked={stars === score}
            style={[styles.star, isNarrow && styles.closeStar]}
            onPress={() => rate(stars)}
          >
            <Icon name={stars <= (score ?? 0) ? 'star' : 'star_empty'} />
          </Pressable>
        ))}
      </View>
      {isPointShow && !!score && <Typography.H14>{score}점</Typography.H14>}
    </View>
  );
}

/** The row for the stars in a review with only one score. */
export const StarPointRow = () => (
  <FieldRow title="별점">
    <StarPointInput field="starPoint" label="별점" isPointShow />
  </FieldRow>
);

const styles = StyleSheet.create({
  input: { alignItems: 'center', gap: STAR_GAP },
  filling: { flex: 1, flexDirection: 'row', justifyContent: 'space-between' },
  reversed: { flexDirection: 'row-reverse' },
  // The gaps are part of the stars, so that a tap between two stars still hits one of them.
  stars: { flexDirection: 'row', marginHorizontal: -STAR_GAP / 2, marginVertical: -8 },
  star: { paddingHorizontal: STAR_GAP / 2, paddingVertical: 8 },
  closeStar: { paddingHorizontal: 3 },
});
