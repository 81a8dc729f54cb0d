/*
 * Draws one line of the push settings: the title, the description, the switch and, if wanted, a
 * divider below. It keeps no state of its own. The parent passes in `value` and `isBusy`, and gets
 * each press back through `onPressSwitchBtn`.
 */
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { ToggleSwitch } from '@/ui/inputs/ToggleSwitch';
import { SectionDivider } from '@/ui/layout/SectionDivider';
import { Typography } from '@/ui/text/Typography';

type Props = {
  title: string;
  content: string;
  value?: boolean;
  isBusy?: boolean;
  borderLineEnabled?: boolean;
  /**
   * `PushSettingSwitch` ignores the argument and works out the new value from the store, so don't
   * rely on it there.
   */
  onPressSwitchBtn?: (value: boolean) => void;
};

/** The title and the description of a push setting, with its switch. */
export function PushSettingRow({
  title,
  content,
  value = false,
  isBusy,
  borderLineEnabled = false,
  onPressSwitchBtn = () => undefined,
}: Props) {
  return (
    <>
      <View style={styles.row}>
        <Typography.L14 isBold style={styles.title}>
          {title}
        </Typography.L14>
        <Typography.L10 color={Colors.base.grey700} style={styles.content}>
          {content}
        </Typography.L10>
        <ToggleSwitch
          value={value}
          accessibilityLabel={title}
          isBusy={isBusy}
          handleOnPress={onPressSwitchBtn}
        />
      </View>
      {borderLineEnabled && <SectionDivider height={1} fillColor={Colors.base.grey150} />}
    </>
  );
}

/**
 * The title has a fixed width, so the descriptions of all rows start at the same place.
 */
const styles = StyleSheet.create({
  row: { height: 54, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 20 },
  title: { width: 80 },
  content: { flex: 1, paddingRight: 4 },
});
