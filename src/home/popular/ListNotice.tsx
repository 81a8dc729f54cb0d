import { StyleSheet } from 'react-native';

import { Colors } from '@/core/theme';
import { Typography } from '@/ui/text/Typography';

/** Stands where a list of popular cars would. */
export function ListNotice({ text = '인기 차량이 없습니다.' }: { text?: string }) {
  return (
    <Typography.P14 color={Colors.base.grey600} style={styles.notice}>
      {text}
    </Typography.P14>
  );
}

const styles = StyleSheet.create({ notice: { marginVertical: 36, textAlign: 'center' } });
