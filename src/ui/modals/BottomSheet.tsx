import { useImperativeHandle, useState, type ReactNode, type Ref } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { isEmpty } from '@/core/utils';
import { EventButton } from '@/ui/buttons/EventButton';
import { Typography } from '@/ui/text/Typography';

import { ModalLayer, useModalTitleId } from './ModalLayer';
import { NavigationBarSpace } from './NavigationBarSpace';

export type BottomSheetHandle = { open: () => void; close: () => void };

type Props = {
  ref?: Ref<BottomSheetHandle>;
  title?: string;
  /** The name of a sheet without a title, for screen readers. */
  accessibilityLabel?: string;
  contents?: () => ReactNode;
  /** A button without a text is not shown. A button without an action closes the sheet. */
  leftButtonText?: string;
  leftButtonPressed?: () => void;
  rightButtonText?: string;
  rightButtonPressed?: () => void;
  /** Called for a tap on the backdrop, instead of closing the sheet. */
  onBackdropPress?: () => void;
  /** Called for the back key, instead of closing the sheet. */
  onBackButtonPress?: () => void;
  /** Called when the closing animation has ended. */
  onModalHide?: () => void;
};

/**
 * A sheet at the bottom of the screen, with a title, any content and up to two buttons. Open it with
 * `ref.current.open`.
 */
export function BottomSheet({
  ref,
  title,
  accessibilityLabel,
  contents,
  leftButtonText,
  leftButtonPressed,
  rightButtonText,
  rightButtonPressed,
  onBackdropPress,
  onBackButtonPress,
  onModalHide,
}: Props) {
  const [visible, setVisible] = useState(false);
  const close = () => setVisible(false);
  useImperativeHandle(ref, () => ({ open: () => setVisible(true), close }));

  return (
    <ModalLayer
      isShow={visible}
      accessibilityLabel={accessibilityLabel}
      onBackdropPress={onBackdropPress ?? close}
      onRequestClose={onBackButtonPress ?? close}
      onHidden={onModalHide}
    >
      <View style={styles.panel}>
        {!isEmpty(title) && <Title>{title}</Title>}
        {contents && (
          <ScrollView
            style={styles.contents}
            contentContainerStyle={styles.centered}
            bounces={false}
            keyboardShouldPersistTaps="handled"
          >
            {contents()}
          </ScrollView>
        )}
        <View style={styles.buttons}>
          {!isEmpty(leftButtonText) && (
            <SheetButton text={leftButtonText} style={styles.left} onPress={leftButtonPressed ?? close} />
          )}
          {!isEmpty(rightButtonText) && (
            <SheetButton
              text={rightButtonText}
              color={Colors.base.white}
              style={styles.right}
              onPress={rightButtonPressed ?? close}
            />
          )}
        </View>
        {/* This space is inside the panel, so that the panel's maximum height includes it. */}
        <NavigationBarSpace />
      </View>
    </ModalLayer>
  );
}

/** The title of the sheet. Because of its ID, screen readers also use it as the name of the sheet. */
const Title = ({ children }: { children: ReactNode }) => (
  <View style={styles.title}>
    <Typography.H16 nativeID={useModalTitleId()} accessibilityRole="header">
      {children}
    </Typography.H16>
  </View>
);

type ButtonProps = { text?: string; color?: string; style: object; onPress: () => void };

/** One of the two buttons below the content. */
const SheetButton = ({ text, color = Colors.base.black, style, onPress }: ButtonProps) => (
  <EventButton
    accessibilityLabel={text}
    activeOpacity={1}
    preventSerialClicksThrottle={2000}
    style={[styles.button, style]}
    onPress={onPress}
  >
    <Typography.D14 isBold color={color} style={styles.label}>
      {text}
    </Typography.D14>
  </EventButton>
);

const styles = StyleSheet.create({
  panel: {
    width: '100%',
    maxHeight: '90%',
    flexShrink: 1,
    alignItems: 'center',
    paddingHorizontal: 20,
    borderTopLeftRadius: 30,
    borderTopRightRadius: 30,
    backgroundColor: Colors.base.white,
    overflow: 'hidden',
  },
  contents: { width: '100%', flexGrow: 0 },
  centered: { alignItems: 'center' },
  title: { height: 60, justifyContent: 'center' },
  label: { textAlign: 'center' },
  buttons: {
    width: '100%',
    height: 82,
    marginBottom: 20,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    backgroundColor: Colors.base.white,
  },
  button: {
    flex: 1,
    height: 42,
    marginHorizontal: 4,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 4,
    borderWidth: 1,
  },
  left: { borderColor: Colors.base.grey300, backgroundColor: Colors.base.grey300 },
  right: { borderColor: Colors.primary.red_kavrin, backgroundColor: Colors.primary.red_kavrin },
});
