/*
 * Turns the width and `tag2` of both cars into a risk level for each kind of parking lot, and
 * draws one framed block per lot. The level is calculated here, but its texts, colours and
 * pictures are looked up further down, in the figures. Whether the cars have the same body is
 * decided once for the pair. It controls both the note at the top and the choice between one wide
 * picture and two narrow ones.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { Typography } from '@/ui/text/Typography';

import {
  calcDoorContactRiskType,
  haveSameBody,
  PARKING_LOTS,
  type ParkingLotType,
  type RiskLevel,
} from '../compareValues';
import { CompareSection, SameModelNote } from '../rows/CompareSection';
import type { CarCompareSide, SectionProps } from '../types';
import { GetOffFigure, SingleGetOffFigure } from './figures';
import { PARKING_LOT_GUIDANCE } from './getOffTypes';

/**
 * The result is used as an index into the tables of `getOffTypes`, so it has to stay within 0 to
 * 3.
 */
const getRiskLevel = (lot: ParkingLotType, { basic_info, size_info }: CarCompareSide) =>
  calcDoorContactRiskType(lot, basic_info.tag2, size_info.width);

/** Shows how likely each car's door hits the next car in a parking lot, for modern and for older parking lots. */
export function CarMatchDoorContactRisk({ pair, isFocusIn }: SectionProps & { isFocusIn: boolean }) {
  const isSameWidth = haveSameBody(pair);
  return (
    <CompareSection title="문콕 위험도">
      {isSameWidth && <SameModelNote text="같은 모델의 차량으로 차체의 전폭이 동일합니다." />}
      {PARKING_LOTS.map((lot) => (
        <ParkingLotRisk
          key={lot}
          parkingLotType={lot}
          firstGetOffType={getRiskLevel(lot, pair[0])}
          secondGetOffType={getRiskLevel(lot, pair[1])}
          isSameWidth={isSameWidth}
          isFocusIn={isFocusIn}
        />
      ))}
    </CompareSection>
  );
}

type LotProps = {
  parkingLotType: ParkingLotType;
  firstGetOffType: RiskLevel;
  secondGetOffType: RiskLevel;
  isSameWidth: boolean;
  /**
   * While this is false, the door and the circles are not mounted. Their animations start on
   * mounting, so a change to true plays them from the beginning.
   */
  isFocusIn: boolean;
};

/** The risk of both cars in one kind of parking lot. */
function ParkingLotRisk({
  parkingLotType,
  firstGetOffType,
  secondGetOffType,
  isSameWidth,
  isFocusIn,
}: LotProps) {
  // The title is taken out because the frame expects it under another name. The remaining texts
  // already have the names of the frame's props.
  const { guidanceTitle, ...texts } = PARKING_LOT_GUIDANCE[parkingLotType];
  return (
    <ParkingLotFrame title={guidanceTitle} {...texts}>
      {/* Cars of the same width have the same risk, so one picture is enough. */}
      {isSameWidth ? (
        <SingleGetOffFigure getOffType={firstGetOffType} isFocusIn={isFocusIn} />
      ) : (
        <>
          <GetOffFigure getOffType={firstGetOffType} isFocusIn={isFocusIn} />
          <GetOffFigure getOffType={secondGetOffType} isFocusIn={isFocusIn} />
        </>
      )}
    </ParkingLotFrame>
  );
}

type FrameProps = { title: string; subTitle: string; guidance: string; children: ReactNode };

const ParkingLotFrame = ({ title, subTitle, guidance, children }: FrameProps) => (
  <View role="group" aria-label={title} style={styles.lot}>
    <Typography.P14 isBold>{title}</Typography.P14>
    <Typography.P11 isBold color={Colors.base.grey400} style={styles.centred}>
      {subTitle}
    </Typography.P11>
    <Typography.P11 color={Colors.base.grey400} style={styles.centred}>
      {guidance}
    </Typography.P11>
    <View style={styles.figures}>{children}</View>
  </View>
);

/**
 * The gap of 8 must match `GAP` in the figures, which subtract it from their width. On a screen of
 * 360 points, each picture is (360 - 60 - 8) / 2 = 146 wide, and both with the gap fill 300.
 */
const styles = StyleSheet.create({
  lot: { alignItems: 'center', marginBottom: 30 },
  centred: { textAlign: 'center' },
  figures: { flexDirection: 'row', gap: 8, marginTop: 12 },
});
