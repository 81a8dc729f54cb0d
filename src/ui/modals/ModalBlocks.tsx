import type { ReactNode } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';

import type { EventDescriptor } from '@/core/analytics/eventLog';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Typography } from '@/ui/text/Typography';

import { useModalTitleId } from './ModalLayer';

export function ModalTitle({ title }: { title: string }) {
  return (
    <View style={styles.title}>
      <Typography.H16 nativeID={useModalTitleId()} accessibilityRole="header" color={Colors.base.grey900}>
        {title}
      </Typography.H16>
    </View>
  );
}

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
  const buttons = [
    [leftText, handleLeftPress, leftPressEvents, leftBtnColor, leftTextColor],
    [rightText, handleRightPress, rightPressEvents, rightBtnColor, rightTextColor],
  ] as const;
  return (
    <View style={styles.row}>
      {buttons.map(([text, handlePress, events, buttonColor, textColor], side) => (
        <EventButton
          key={side}
          accessibilityLabel={text}
          activeOpacity={1}
          events={events}
          style={[styles.button, styles.half, buttonColor !== '' && { backgroundColor: buttonColor }]}
          onPress={handlePress}
        >
          <Typography.L12 isBold color={textColor || undefined} style={styles.label}>
            {text}
          </Typography.L12>
        </EventButton>
      ))}
    </View>
  );
}

/** The buttons of a question: the way out in grey, the way on in red. */
export const ConfirmButtonBar = (props: Omit<TwoButtonBarProps, 'leftBtnColor' | 'leftTextColor'>) => (
  <TwoButtonBar {...props} leftBtnColor={Colors.base.grey300} leftTextColor={Colors.base.black} />
);

export type ConfirmHandlers = { handleLeftPress: () => void; handleRightPress: () => void };

type ConfirmProps = ConfirmHandlers & { question: string; rightText: string };

/** One sentence over "취소" and the button that goes on. */
export function Confirm({ question, rightText, handleLeftPress, handleRightPress }: ConfirmProps) {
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
  <Confirm {...handlers} question="삭제하시겠습니까?" rightText="삭제하기" />
);

const styles = StyleSheet.create({
  title: { paddingVertical: 18, paddingLeft: 20, backgroundColor: Colors.base.white },
  // One pixel over its neighbours: no seam shows where they meet.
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
