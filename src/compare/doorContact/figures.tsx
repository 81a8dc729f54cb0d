import type { ReactNode } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { Typography } from '@/ui/text/Typography';

import type { RiskLevel } from '../compareValues';
import { DoorSwing, PulseCircles, SpeechBubble } from './animatedParts';
import { GET_OFF_TYPES_MULTIPLE, GET_OFF_TYPES_SINGLE, type GetOffType } from './getOffTypes';

/** The part of the screen's width that the pictures leave free, in points. */
const SIDE_SPACE = 60;
/** The gap between the pictures of the two cars. */
const GAP = 8;

type Props = {
  /** How likely the door hits the next car. */
  getOffType: RiskLevel;
  /** If false, the picture shows the car without its opening door. */
  isFocusIn?: boolean;
};

/** Shows one of the two cars in a parking space, and how easy it is to get out. The other car has its own picture. */
export function GetOffFigure({ getOffType, isFocusIn = true }: Props) {
  const risk = GET_OFF_TYPES_MULTIPLE[getOffType];
  return (
    <RiskPanel risk={risk} width={(useScreenSize().width - SIDE_SPACE - GAP) / 2}>
      <ParkedCar risk={risk} isFocusIn={isFocusIn} />
    </RiskPanel>
  );
}

/**
 * Shows a car that is parked next to another one, and how easy it is to get out. Both compared cars share this picture if
 * they have the same body.
 */
export function SingleGetOffFigure({ getOffType, isFocusIn = true }: Props) {
  const risk = GET_OFF_TYPES_SINGLE[getOffType];
  return (
    <RiskPanel risk={risk} width={useScreenSize().width - SIDE_SPACE}>
      <Image source={require('@/Assets/Images/Car/sedan_opacity.png')} style={styles.car} alt="" />
      <View style={styles.line} />
      <ParkedCar risk={risk} isFocusIn={isFocusIn} />
    </RiskPanel>
  );
}

/** A grey box: at the top the texts about the risk, and below them the parking spaces with the cars. */
const RiskPanel = ({ risk, width, children }: { risk: GetOffType; width: number; children: ReactNode }) => (
  <View style={[styles.panel, { width }]}>
    <View style={styles.texts}>
      <RiskTitle {...risk} />
      <Typography.P11 isBold style={styles.subTitle}>
        {risk.subTitle}
      </Typography.P11>
    </View>
    <View style={styles.bays}>
      <View style={styles.line} />
      {children}
      <View style={styles.line} />
    </View>
  </View>
);

const RiskTitle = ({ icon, color, title }: GetOffType) => (
  <View style={styles.title}>
    <Icon name={icon} size={18} />
    <Typography.L14 isBold color={color}>
      {title}
    </Typography.L14>
  </View>
);

/** A parked car. Its door opens, and circles show where the door may hit the next car. */
const ParkedCar = ({ risk, isFocusIn }: { risk: GetOffType; isFocusIn: boolean }) => (
  <View style={styles.parked}>
    <Image source={require('@/Assets/Images/Car/sedan.png')} style={styles.car} alt="" />
    {isFocusIn && (
      <>
        <PulseCircles color={risk.color} />
        <DoorSwing />
        {!!risk.speechBubble && <SpeechBubble fontColor={risk.color} speechBubbleTitle={risk.speechBubble} />}
      </>
    )}
  </View>
);

const styles = StyleSheet.create({
  // `space-between` puts the cars of both panels at the same height, even if one panel has longer texts.
  panel: { justifyContent: 'space-between', gap: 12, padding: 20, backgroundColor: Colors.base.grey100 },
  // On a narrow phone, the title is too long for the panel. These margins let it use the padding of the panel.
  texts: { alignItems: 'center', gap: 4, marginHorizontal: -16 },
  title: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  subTitle: { textAlign: 'center' },
  bays: { flexDirection: 'row', justifyContent: 'center' },
  line: { width: 4, height: 147, marginHorizontal: -7, backgroundColor: Colors.base.white },
  parked: { zIndex: 1 },
  car: { width: 99, height: 147 },
});
