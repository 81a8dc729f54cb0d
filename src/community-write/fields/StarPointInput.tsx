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
  /** What screen readers call the stars. */
  label: string;
  field: StarField;
  numOfStars?: number;
  isPointShow?: boolean;
  /** The score stands before the stars, and the input takes no more room than it needs. */
  isReverse?: boolean;
};

export function StarPointInput({
  label,
  field,
  numOfStars = 5,
  isPointShow = false,
  isReverse = false,
}: Props) {
  const [value, store] = useStarRating(field);
  const [score, setScore] = useState(value);
  const isNarrow = useIsNarrow();
  const [seenValue, setSeenValue] = useState(value);
  if (value !== seenValue) {
    setSeenValue(value);
    if (value) setScore(value);
  }

  function rate(stars: number): void {
    setScore(stars);
    store(stars);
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

/** The one score of a short review. */
export const StarPointRow = () => (
  <FieldRow title="별점">
    <StarPointInput field="starPoint" label="별점" isPointShow />
  </FieldRow>
);

const styles = StyleSheet.create({
  input: { alignItems: 'center', gap: STAR_GAP },
  filling: { flex: 1, flexDirection: 'row', justifyContent: 'space-between' },
  reversed: { flexDirection: 'row-reverse' },
  // The gaps belong to the stars, so that no tap falls between two of them.
  stars: { flexDirection: 'row', marginHorizontal: -STAR_GAP / 2, marginVertical: -8 },
  star: { paddingHorizontal: STAR_GAP / 2, paddingVertical: 8 },
  closeStar: { paddingHorizontal: 3 },
});
