import type { ReactNode } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';

import type { EventDescriptor } from '@/core/analytics/eventLog';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Typography } from '@/ui/text/Typography';

import { useModalTitleId } from './ModalLayer';

// The content of a `CenterModal` can be built from these parts: a title, a body that scrolls, and one or two buttons.

/** The title of a modal. Because of its ID, screen readers also use it as the name of the modal. */
export function ModalTitle({ title }: { title: string }) {
  return (
    <View style={styles.title}>
      <Typography.H16 nativeID={useModalTitleId()} accessibilityRole="header" color={Colors.base.grey900}>
        {title}
      </Typography.H16>
    </View>
  );
}

/** The middle part of a modal. It scrolls if its content is too high. */
export function ModalBody({
  isBounceable = true,
  children,
}: {
  isBounceable?: boolean;
  children: ReactNode;
}) {
  return (
    <ScrollView style={styles.body} contentContainerStyle={styles.bodyContent} bounces={isBounceable}>
      {children}
    </ScrollView>
  );
}

type OneButtonBarProps = {
  text: string;
  handlePress: () => void;
  oneBtnColor?: string;
  oneTextColor?: string;
};

/** A button at the bottom of a modal, as wide as the modal. */
export function OneButtonBar({
  text,
  handlePress,
  oneBtnColor = Colors.primary.red_kavrin,
  oneTextColor = Colors.base.white,
}: OneButtonBarProps) {
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={text}
      style={[styles.button, { backgroundColor: oneBtnColor }]}
      onPress={handlePress}
    >
      <Typography.L12 isBold color={oneTextColor} style={styles.label}>
        {text}
      </Typography.L12>
    </Pressable>
  );
}

type HalfButtonProps = {
  text: string;
  events: EventDescriptor[];
  backgroundColor: string;
  textColor: string;
  onPress: () => void;
};

/** One of two buttons that share a row. */
const HalfButton = ({ text, events, backgroundColor, textColor, onPress }: HalfButtonProps) => (
  <EventButton
    accessibilityLabel={text}
    activeOpacity={1}
    events={events}
    style={[styles.button, styles.half, backgroundColor !== '' && { backgroundColor }]}
    onPress={onPress}
  >
    <Typography.L12 isBold color={textColor || undefined} style={styles.label}>
      {text}
    </Typography.L12>
  </EventButton>
);

type TwoButtonBarProps = {
  leftText: string;
  rightText: string;
  handleLeftPress: () => void;
  handleRightPress: () => void;
  leftPressEvents?: EventDescriptor[];
  rightPressEvents?: EventDescriptor[];
  leftBtnColor?: string;
  rightBtnColor?: string;
  leftTextColor?: string;
  rightTextColor?: string;
};

/** Two buttons side by side at the bottom of a modal. */
export function TwoButtonBar({
  leftText,
  rightText,
  handleLeftPress,
  handleRightPress,
  leftPressEvents = [],
  rightPressEvents = [],
  leftBtnColor = Colors.base.grey900,
  rightBtnColor = Colors.primary.red_kavrin,
  leftTextColor = Colors.base.white,
  rightTextColor = Colors.base.white,
}: TwoButtonBarProps) {
  return (
    <View style={styles.row}>
      <HalfButton
        text={leftText}
        events={leftPressEvents}
        backgroundColor={leftBtnColor}
        textColor={leftTextColor}
        onPress={handleLeftPress}
      />
      <HalfButton
        text={rightText}
        events={rightPressEvents}
        backgroundColor={rightBtnColor}
        textColor={rightTextColor}
        onPress={handleRightPress}
      />
    </View>
  );
}

/** The two buttons below a question: a grey one to cancel, and a red one to confirm. */
export const ConfirmButtonBar = (props: Omit<TwoButtonBarProps, 'leftBtnColor' | 'leftTextColor'>) => (
  <TwoButtonBar {...props} leftBtnColor={Colors.base.grey300} leftTextColor={Colors.base.black} />
);

export type ConfirmHandlers = { handleLeftPress: () => void; handleRightPress: () => void };

type ConfirmProps = ConfirmHandlers & { question: string; rightText: string };

/** The content of a `CenterModal` that asks a question. The left button, "취소", cancels. The right one confirms. */
export function ConfirmDialogContent({
  question,
  rightText,
  handleLeftPress,
  handleRightPress,
}: ConfirmProps) {
  return (
    <View>
      <View style={styles.question}>
        <Typography.P16 nativeID={useModalTitleId()} isBold style={styles.label}>
          {question}
        </Typography.P16>
      </View>
      <ConfirmButtonBar
        leftText="취소"
        rightText={rightText}
        handleLeftPress={handleLeftPress}
        handleRightPress={handleRightPress}
      />
    </View>
  );
}

export const DeleteConfirm = (handlers: ConfirmHandlers) => (
  <ConfirmDialogContent {...handlers} question="삭제하시겠습니까?" rightText="삭제하기" />
);

const styles = StyleSheet.create({
  title: { paddingVertical: 18, paddingLeft: 20, backgroundColor: Colors.base.white },
  // The body overlaps the title and the buttons by one pixel. Otherwise a thin gap could be visible above or below it.
  body: {
    flexGrow: 0,
    maxHeight: 392,
    marginVertical: -1,
    zIndex: 1,
    backgroundColor: Colors.base.white,
  },
  bodyContent: { paddingHorizontal: 20, paddingBottom: 30 },
  row: { flexDirection: 'row' },
  button: { height: 42, alignItems: 'center', justifyContent: 'center' },
  half: { flex: 1 },
  label: { textAlign: 'center' },
  question: {
    height: 108,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.base.white,
  },
});
