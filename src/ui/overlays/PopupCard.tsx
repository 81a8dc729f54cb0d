import { useId, type ReactNode } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';

import type { EventDescriptor } from '@/core/analytics/eventLog';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { VoidSpace } from '@/ui/layout/Placeholders';
import { Typography } from '@/ui/text/Typography';

export type PopupOptions = {
  title?: string | null;
  description?: string | null;
  /** Renders further content below the description. */
  contents?: (() => ReactNode) | null;
  /** Drawn over the upper part of the card, for example a picture. It may extend beyond the card's edges. */
  decoration?: ReactNode;
  /** Without a title, the button is not shown. */
  leftButtonTitle?: string | null;
  /** Runs after the dialog has closed. If it throws or rejects, a toast shows the error. */
  leftButtonPressed?: () => unknown;
  leftButtonClickEvents?: EventDescriptor[];
  rightButtonTitle?: string | null;
  rightButtonPressed?: () => unknown;
  rightButtonClickEvents?: EventDescriptor[];
  /** Runs each time that a button, a tap outside the card or the back key closes the dialog. */
  callbackWithPopupClose?: () => void;
};

type Props = {
  options: PopupOptions;
  /** Closes the dialog, and then runs the action of the pressed button. */
  onClose: (action?: () => unknown) => void;
};

/** The dialog that `Popup` opens: a white card above a darkened screen. */
export function PopupCard({ options, onClose }: Props) {
  const { title, description, contents, leftButtonTitle, rightButtonTitle } = options;
  const id = useId();

  return (
    <View style={styles.screen} pointerEvents="box-none">
      <Pressable style={styles.dim} tabIndex={-1} accessible={false} onPress={() => onClose()} />
      <View
        role="alertdialog"
        aria-modal
        tabIndex={-1}
        // Screen readers announce the dialog's title. If there is no title, they announce the whole text instead.
        aria-labelledby={title ? `${id}title` : `${id}body`}
        aria-describedby={title && description ? `${id}description` : undefined}
        style={styles.card}
      >
        <ScrollView
          id={`${id}body`}
          alwaysBounceVertical={false}
          keyboardShouldPersistTaps="handled"
          style={styles.body}
          contentContainerStyle={styles.text}
        >
          {title ? (
            <Typography.H16 id={`${id}title`} style={styles.title}>
              {title}
            </Typography.H16>
          ) : (
            <VoidSpace height={16} />
          )}
          {!!description && (
            <Typography.P14 id={`${id}description`} color={Colors.base.grey800} style={styles.description}>
              {description}
            </Typography.P14>
          )}
          {contents?.()}
        </ScrollView>
        <View style={styles.buttons}>
          {!!leftButtonTitle && (
            <>
              <EventButton
                events={options.leftButtonClickEvents}
                onPress={() => onClose(options.leftButtonPressed)}
                style={[styles.button, styles.leftCorner, !rightButtonTitle && styles.rightCorner]}
              >
                <Typography.L14 color={Colors.base.grey800} style={styles.label}>
                  {leftButtonTitle}
                </Typography.L14>
              </EventButton>
              <View style={[styles.divider, !rightButtonTitle && styles.lastDivider]} />
            </>
          )}
          {!!rightButtonTitle && (
            <EventButton
              events={options.rightButtonClickEvents}
              onPress={() => onClose(options.rightButtonPressed)}
              style={[styles.button, styles.rightCorner, !leftButtonTitle && styles.leftCorner]}
            >
              <Typography.L14 isBold style={styles.label}>
                {rightButtonTitle}
              </Typography.L14>
            </EventButton>
          )}
        </View>
        {options.decoration && <View style={styles.decoration}>{options.decoration}</View>}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingVertical: 20 },
  dim: { ...StyleSheet.absoluteFill, backgroundColor: '#00000050' },
  card: {
    width: 288,
    maxWidth: '90%',
    maxHeight: '100%',
    borderRadius: 4,
    backgroundColor: Colors.base.white,
  },
  decoration: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    alignItems: 'center',
    pointerEvents: 'none',
  },
  body: { flexGrow: 0 },
  text: { paddingHorizontal: 30 },
  title: { marginTop: 22, marginBottom: 12, textAlign: 'center' },
  description: { marginTop: 10, marginBottom: 20, textAlign: 'center' },
  buttons: { flexDirection: 'row', borderTopWidth: 1, borderTopColor: Colors.base.grey200 },
  button: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingVertical: 17 },
  label: { textAlign: 'center' },
  leftCorner: { borderBottomLeftRadius: 4 },
  rightCorner: { borderBottomRightRadius: 4 },
  divider: { width: 1, backgroundColor: Colors.base.grey200 },
  lastDivider: { marginBottom: 4 }, // The line ends above the card's rounded corner.
});
