import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import type { StarPointChange } from '@/posts/editorSlice';
import type { StarField } from '@/posts/editorState';
import { FieldRow } from '@/posts/inputs/FieldRow';
import { Icon } from '@/ui/icons/Icon';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

const STAR_GAP = 9;

type Props = {
  /** What screen readers call the stars. */
  label: string;
  target: StarField;
  value?: number;
  numOfStars?: number;
  isPointShow?: boolean;
  /** The score stands before the stars, and the input takes no more room than it needs. */
  isReverse?: boolean;
  handleClick: (change: StarPointChange) => void;
};

export function StarPointInput({
  label,
  target,
  value,
  numOfStars = 5,
  isPointShow = false,
  isReverse = false,
  handleClick,
}: Props) {
  const [score, setScore] = useState(value);
  const isNarrow = useIsNarrow();
  const [seenValue, setSeenValue] = useState(value);
  if (value !== seenValue) {
    setSeenValue(value);
    if (value) setScore(value);
  }

  function rate(stars: number): void {
    setScore(stars);
    handleClick({ target, value: stars });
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

type RowProps = Pick<Props, 'target' | 'value'> & { handleStarPointChange: Props['handleClick'] };

export const StarPointRow = ({ handleStarPointChange, ...field }: RowProps) => (
  <FieldRow title="별점">
    <StarPointInput {...field} label="별점" isPointShow handleClick={handleStarPointChange} />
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
