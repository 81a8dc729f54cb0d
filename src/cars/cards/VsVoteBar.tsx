/*
 * Draws a vote button whose check mark, colours and spoken label follow `isVoted`. It keeps no
 * state: a tap just calls `onPress`, and the look changes when the parent passes new props.
 */
import { StyleSheet } from 'react-native';

import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { CheckIcon } from '@/ui/icons/CheckIcon';
import { Typography } from '@/ui/text/Typography';

import { LIGHT_RED } from './chip';

type Props = { carName: string; isVoted: boolean; count?: number; percentage?: string; onPress: () => void };

/** The button to vote for one of two cars. It shows how many votes the car has. */
export function VsVoteBar({ carName, isVoted, count, percentage, onPress }: Props) {
  // Both values must be present and not zero or empty. For example, 3 votes with "60%" read
  // "60%(3명)", but 0 votes with "60%" read "0%(0명)". The share brings its own "%" sign.
  const result = count && percentage ? `${percentage}(${count}명)` : '0%(0명)';
  return (
    <EventButton
      aria-label={`${carName}, ${isVoted ? '투표 완료' : '투표하기'}, ${result}`}
      style={[styles.bar, isVoted && styles.voted]}
      onPress={onPress}
    >
      <CheckIcon isActive={isVoted} />
      <Typography.L12 isBold color={isVoted ? Colors.primary.red_kavrin : Colors.base.grey600}>
        {result}
      </Typography.L12>
    </EventButton>
  );
}

const styles = StyleSheet.create({
  bar: {
    height: 64,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    borderRadius: 4,
    backgroundColor: Colors.base.grey100,
  },
  voted: { backgroundColor: LIGHT_RED },
});
