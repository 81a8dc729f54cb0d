import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { CloseIconButton } from '@/ui/buttons/CloseIconButton';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { Icon } from '@/ui/icons/Icon';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

import { formatModelWithYear } from '../modelYear';
import type { Price } from '../priceRange';
import { CarPicture } from './CarPicture';
import { CarPriceText } from './CarPriceText';
import { CarRatingStatusRow } from './CarRatingStatusRow';
import { chipStyle } from './chip';
import { showNotEditableToast, useIsEditingPublishedPost } from './postEditor';
import { VsVoteBar } from './VsVoteBar';

/** The size of a card. Two cards fill a row. */
export const VS_CARD_SHAPE = { width: '48.5%', minHeight: 211, borderRadius: 4 } as const;

type CarProps = {
  isGradeUnderline?: boolean;
  statusNum?: number;
  rating?: number | null;
  price?: Price;
  discount?: Price;
  /** The discount rate, in per cent. */
  carPercentage?: number | string | null;
  year?: number | string;
  brand?: string | null;
  model?: string | null;
  grade?: string | null;
  image?: string;
  hashTags?: readonly string[];
};

type Props = CarProps & {
  /** Shows an icon to choose another car. */
  isSwitchIcon?: boolean;
  isCloseIcon?: boolean;
  /** Shows a button to ask for a consultation about the car. */
  isCounsel?: boolean;
  /** Shows a button to vote for the car. */
  isVotable?: boolean;
  isVoted?: boolean;
  gradeId?: number;
  /** Has no effect. `isVoted` says if the user has voted for this car. */
  votedGradeId?: number | null;
  /** How many votes the car has. */
  count?: number;
  /** The car's share of all votes, with the "%" sign. */
  percentage?: string;
  /** Called for a tap on the switch icon or on the close icon. */
  handleIconClick?: () => void;
  handleItemClick?: () => void;
  handleCounselClick?: () => void;
  handleVsVotePress?: (gradeId?: number) => void;
};

/** The card of a car that users compare with a second car, or vote on. */
export function VsCarCard({ isVotable, isVoted = false, isCounsel, ...props }: Props) {
  const { handleIconClick, handleItemClick, handleCounselClick, handleVsVotePress } = props;
  const isEditing = useIsEditingPublishedPost();
  return (
    <View style={styles.card}>
      <EventButton
        style={[styles.car, (isVotable || isCounsel) && styles.aboveButton]}
        onPress={() => (isEditing ? showNotEditableToast() : handleItemClick?.())}
      >
        <CarDetails {...props} />
      </EventButton>
      <View style={styles.icons}>
        {props.isSwitchIcon && (
          <EventButton aria-label="차량 변경" hitSlop={hitSlop10} onPress={() => handleIconClick?.()}>
            <Icon name="switch" size={20} color={Colors.base.grey700} />
          </EventButton>
        )}
        {props.isCloseIcon && (
          <CloseIconButton width="20px" height="20px" handleClick={() => handleIconClick?.()} />
        )}
      </View>
      {isCounsel && (
        <EventButton
          style={[styles.counsel, isVotable && styles.aboveVote]}
          onPress={() => handleCounselClick?.()}
        >
          <Typography.L12 isBold color={Colors.primary.red_kavrin}>
            구매상담
          </Typography.L12>
        </EventButton>
      )}
      {isVotable && (
        <VsVoteBar
          carName={props.model ?? ''}
          isVoted={isVoted}
          count={props.count}
          percentage={props.percentage}
          onPress={() => handleVsVotePress?.(props.gradeId)}
        />
      )}
    </View>
  );
}

const CarDetails = ({ statusNum, hashTags = [], ...car }: CarProps) => (
  <>
    <View style={[styles.top, useIsNarrow() && styles.underIcons]}>
      <CarRatingStatusRow statusNum={statusNum} rating={car.rating} />
    </View>
    <CarPicture uri={car.image} width="100%" height={84} />
    <Typography.L12 color={Colors.base.grey600}>
      {car.brand}
      {'\n'}
      {formatModelWithYear(car.model, car.year)}
    </Typography.L12>
    <Typography.L14 isBold isUnderline={car.isGradeUnderline} numberOfLines={3} style={styles.grade}>
      {car.grade}
    </Typography.L14>
    <CarPriceText
      statusNum={statusNum}
      price={car.price}
      discount={car.discount}
      percentage={car.carPercentage}
    />
    {hashTags.length > 0 && (
      <View style={styles.hashTags}>
        {hashTags.map((tag, index) => (
          <View key={index} style={styles.hashTag}>
            <Typography.L10 color={Colors.base.grey700}>#{tag}</Typography.L10>
          </View>
        ))}
      </View>
    )}
  </>
);

const styles = StyleSheet.create({
  card: { ...VS_CARD_SHAPE, backgroundColor: Colors.base.white },
  // The car fills the space above the buttons. So both cards have their buttons at the same height.
  car: { flexGrow: 1 },
  aboveButton: { paddingBottom: 13 },
  aboveVote: { marginBottom: 13 },
  top: { height: 20, justifyContent: 'center' },
  underIcons: { height: 'auto', minHeight: 20, marginTop: 24 },
  icons: { position: 'absolute', top: 0, right: 0, flexDirection: 'row', gap: 4 },
  grade: { height: 54, marginVertical: 4 },
  hashTags: { flexDirection: 'row', flexWrap: 'wrap', gap: 4, marginTop: 8 },
  hashTag: { ...chipStyle, backgroundColor: Colors.base.grey150 },
  counsel: {
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: Colors.primary.red_kavrin,
    borderRadius: 4,
  },
});
