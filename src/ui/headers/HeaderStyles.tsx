import { StyleSheet, View, type ViewProps } from 'react-native';

import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';
import { Typography, type TypographyProps } from '@/ui/text/Typography';

/** The pieces of a white 52 px header, for screens that build one of their own. */
export const HeaderStyles = {
  Container: ({ isBorderBottom, style, ...rest }: ViewProps & { isBorderBottom?: boolean }) => (
    <View {...rest} style={[styles.container, isBorderBottom && styles.line, style]} />
  ),
  HeaderLeftWrapper: ({ style, ...rest }: ViewProps) => (
    <View {...rest} style={[styles.leftWrapper, style]} />
  ),
  ArrowIcon: () => (
    <View style={styles.leftIcon}>
      <Icon name="back" />
    </View>
  ),
  CloseIcon: () => (
    <View style={styles.leftIcon}>
      <Icon name="close" />
    </View>
  ),
  Title: ({ style, ...rest }: TypographyProps) => (
    <Typography.P16 accessibilityRole="header" numberOfLines={1} {...rest} style={[styles.title, style]} />
  ),
  HeaderRightWrapper: ({ style, ...rest }: ViewProps) => (
    <View {...rest} style={[styles.rightWrapper, style]} />
  ),
  Text: ({ color, ...rest }: TypographyProps) => <Typography.P14 {...rest} color={color || undefined} />,
};

const styles = StyleSheet.create({
  container: {
    width: '100%',
    height: 52,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.base.white,
  },
  line: { borderBottomWidth: 1, borderBottomColor: Colors.base.grey300 },
  leftWrapper: { position: 'absolute', top: 0, left: 0, width: 52, height: 52 },
  leftIcon: { marginTop: 14, marginLeft: 16, width: 24, height: 24 },
  title: { paddingHorizontal: 52 },
  rightWrapper: {
    position: 'absolute',
    top: 15,
    right: 16,
    flexDirection: 'row',
    alignItems: 'center',
  },
});
