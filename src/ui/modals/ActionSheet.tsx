import { use, type ReactNode } from 'react';
import { Platform, Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { Colors } from '@/core/theme';
import { Typography } from '@/ui/text/Typography';

import { ModalLayer } from './ModalLayer';

export type ActionSheetItem = { label: string; onPress: () => void; color?: string };

type Props = {
  isShow?: boolean;
  /** How dark the backdrop is, from 0 to 1. */
  opacity?: number;
  itemList: ActionSheetItem[];
  handleClose: () => void;
  /** Called when the closing animation has ended. Use it to open the next modal. */
  handleNextModalShow?: () => void;
};

const MARGIN = 20;

/**
 * A menu at the bottom of the screen, with a button to cancel. A tap on an item only calls the item's `onPress`, which
 * has to close the menu as well.
 */
export function ActionSheet({ isShow = false, opacity, itemList, handleClose, handleNextModalShow }: Props) {
  return (
    <ModalLayer
      isShow={isShow}
      opacity={opacity}
      onBackdropPress={handleClose}
      onHidden={handleNextModalShow}
      accessibilityLabel="메뉴"
    >
      <MenuSheet>
        <ScrollView style={styles.group} bounces={false}>
          {itemList.map(({ label, onPress, color = '#0E99FC' }, index) => (
            <Row
              key={`${index} ${label}`}
              label={label}
              color={color}
              hasLineBelow={index < itemList.length - 1}
              onPress={onPress}
            />
          ))}
        </ScrollView>
        <View style={[styles.group, styles.cancel]}>
          <Row label="취소" color="black" onPress={handleClose} />
        </View>
      </MenuSheet>
    </ModalLayer>
  );
}

/**
 * The white part of the menu. It is a component of its own because it needs the safe area inside `ModalLayer`: while
 * the keyboard is open, the lower inset is 0 there.
 */
function MenuSheet({ children }: { children: ReactNode }) {
  const bottomInset = use(SafeAreaInsetsContext)?.bottom ?? 0;
  // On an iPhone, the inset contains the home indicator and some free space. So the sheet needs no further margin
  // there.
  const marginBottom = Platform.OS === 'ios' ? Math.max(MARGIN, bottomInset) : MARGIN + bottomInset;
  return <View style={[styles.sheet, { marginBottom }]}>{children}</View>;
}

type RowProps = { label: string; color: string; hasLineBelow?: boolean; onPress: () => void };

/** One item of the menu. */
const Row = ({ label, color, hasLineBelow, onPress }: RowProps) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel={label}
    style={({ pressed }) => [styles.row, hasLineBelow && styles.line, pressed && styles.pressed]}
    onPress={onPress}
  >
    <Typography.L18 color={color} numberOfLines={1}>
      {label}
    </Typography.L18>
  </Pressable>
);

const styles = StyleSheet.create({
  sheet: { flexShrink: 1, marginHorizontal: 8 },
  // `overflow` cuts the first and the last row off at the rounded corners.
  group: { flexGrow: 0, borderRadius: 12, backgroundColor: Colors.base.white, overflow: 'hidden' },
  cancel: { marginTop: 8 },
  row: { height: 55, paddingHorizontal: 16, alignItems: 'center', justifyContent: 'center' },
  line: { borderBottomWidth: 1, borderBottomColor: Colors.base.grey100 },
  pressed: { backgroundColor: Colors.base.grey150 },
});
