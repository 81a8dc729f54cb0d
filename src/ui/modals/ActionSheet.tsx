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

/** A menu at the bottom of the screen. An item doesn't close the menu by itself: its `onPress` has to do that. */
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

/** The visible part of the menu. It needs the safe area inside `ModalLayer`, which changes with the keyboard. */
function MenuSheet({ children }: { children: ReactNode }) {
  const bottomInset = use(SafeAreaInsetsContext)?.bottom ?? 0;
  // On an iPhone, the inset already contains some free space, so the margin is not added to it.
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
  // `overflow` clips the first and the last row to the group's rounded corners.
  group: { flexGrow: 0, borderRadius: 12, backgroundColor: Colors.base.white, overflow: 'hidden' },
  cancel: { marginTop: 8 },
  row: { height: 55, paddingHorizontal: 16, alignItems: 'center', justifyContent: 'center' },
  line: { borderBottomWidth: 1, borderBottomColor: Colors.base.grey100 },
  pressed: { backgroundColor: Colors.base.grey150 },
});
