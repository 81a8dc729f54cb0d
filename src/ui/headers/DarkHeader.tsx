import { use } from 'react';
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { BackButton } from '@/ui/buttons/BackButton';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { Icon } from '@/ui/icons/Icon';
import { LayoutContext } from '@/ui/layout/LayoutContext';
import { Typography } from '@/ui/text/Typography';

import { useGoBack } from './useGoBack';

type Props = {
  title: string;
  /** Shows a button that saves the picture. */
  isSave?: boolean;
  onPressSave?: () => void;
};

/** The dark header of the screens that show only pictures. */
export function DarkHeader({ title, isSave, onPressSave }: Props) {
  const { changeTheme } = use(LayoutContext);
  const goBack = useGoBack();

  /** Goes back, and changes the area around the screen, such as the status bar, to its usual light theme. */
  function leaveScreen(): void {
    changeTheme('light');
    goBack();
  }

  return (
    <View style={styles.bar}>
      <BackButton hitSlop={hitSlop10} onPress={leaveScreen} style={styles.control}>
        <Icon name="back" color={Colors.base.white} />
      </BackButton>
      <Typography.P16
        accessibilityRole="header"
        numberOfLines={1}
        color={Colors.base.white}
        style={styles.title}
      >
        {title}
      </Typography.P16>
      {isSave ? (
        <EventButton aria-label="저장" hitSlop={hitSlop10} onPress={onPressSave} style={styles.control}>
          <Icon name="save" color={Colors.base.white} />
        </EventButton>
      ) : (
        <View style={styles.control} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    height: 52,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 20,
    backgroundColor: '#1d1d1d',
  },
  control: { width: 24, height: 24 },
  title: { flexShrink: 1, marginHorizontal: 12 },
});
