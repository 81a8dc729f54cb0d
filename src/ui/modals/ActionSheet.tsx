import { use, type ReactNode } from 'react';
import { Platform, Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { Colors } from '@/core/theme';
import { Typography } from '@/ui/text/Typography';

import { ModalLayer } from './ModalLayer';

export type ActionSheetItem = { label: string; onPress: () => void; color?: string };

type Props = {
  isShow?: boolean;
  opacity?: number;
  itemList: ActionSheetItem[];
  handleClose: () => void;
  /** Runs when the sheet is gone: the place to open the next modal. */
  handleNextModalShow?: () => void;
};

const MARGIN = 20;

/** A menu at the bottom of the screen. A chosen row runs its action; closing the sheet is part of that. */
export function ActionSheet({ isShow = false, opacity, itemList, handleClose, handleNextModalShow }: Props) {
  return (
    <ModalLayer
      isShow={isShow}
      opacity={opacity}
      onBackdropPress={handleClose}
      onHidden={handleNextModalShow}
      accessibilityLabel="메뉴"
    >
      <Sheet>
        <ScrollView style={styles.group} bounces={false}>
          {itemList.map(({ label, onPress, color = '#0E99FC' }, index) => (
            <Row
              key={`${index} ${label}`}
              label={label}
              color={color}
              hasLine={index < itemList.length - 1}
              onPress={onPress}
            />
          ))}
        </ScrollView>
        <View style={[styles.group, styles.cancel]}>
          <Row label="취소" color="black" onPress={handleClose} />
        </View>
      </Sheet>
    </ModalLayer>
  );
}

/** The layer around it knows whether the system's bar is below, or the keyboard. */
function Sheet({ children }: { children: ReactNode }) {
  const bar = use(SafeAreaInsetsContext)?.bottom ?? 0;
  // The home indicator is thinner than the margin that it takes.
  const marginBottom = Platform.OS === 'ios' ? Math.max(MARGIN, bar) : MARGIN + bar;
  return <View style={[styles.sheet, { marginBottom }]}>{children}</View>;
}

type RowProps = { label: string; color: string; hasLine?: boolean; onPress: () => void };

const Row = ({ label, color, hasLine, onPress }: RowProps) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel={label}
    style={({ pressed }) => [styles.row, hasLine && styles.line, pressed && styles.pressed]}
    onPress={onPress}
  >
    <Typography.L18 color={color} numberOfLines={1}>
      {label}
    </Typography.L18>
  </Pressable>
);

const styles = StyleSheet.create({
  sheet: { flexShrink: 1, marginHorizontal: 8 },
  // The corners are the group's, so the first and the last row need none of their own.
  group: { flexGrow: 0, borderRadius: 12, backgroundColor: Colors.base.white, overflow: 'hidden' },
  cancel: { marginTop: 8 },
  row: { height: 55, paddingHorizontal: 16, alignItems: 'center', justifyContent: 'center' },
  line: { borderBottomWidth: 1, borderBottomColor: Colors.base.grey100 },
  pressed: { backgroundColor: Colors.base.grey150 },
});
