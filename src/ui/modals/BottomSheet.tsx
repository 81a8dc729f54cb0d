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
  /** What screen readers call a sheet without a title. */
  accessibilityLabel?: string;
  contents?: () => ReactNode;
  /** A button without a text isn't there; one without an action closes the sheet. */
  leftButtonText?: string;
  leftButtonPressed?: () => void;
  rightButtonText?: string;
  rightButtonPressed?: () => void;
  onBackdropPress?: () => void;
  onBackButtonPress?: () => void;
  onModalHide?: () => void;
};

/** A sheet that keeps its own visibility: its screen opens and closes it through the handle. */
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
        {/* Within, so that a long sheet leaves some of the backdrop below the status bar. */}
        <NavigationBarSpace />
      </View>
    </ModalLayer>
  );
}

const Title = ({ children }: { children: ReactNode }) => (
  <View style={styles.title}>
    <Typography.H16 nativeID={useModalTitleId()} accessibilityRole="header">
      {children}
    </Typography.H16>
  </View>
);

type ButtonProps = { text?: string; color?: string; style: object; onPress: () => void };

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
