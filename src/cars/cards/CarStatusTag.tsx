import { View } from 'react-native';

import { CAR_STATUS_TYPE_NAME } from '@/core/config/constants';
import { tagTheme } from '@/ui/cards/TagChip';
import { Typography } from '@/ui/text/Typography';

import { chip } from './chip';
import { getSaleStateLook } from './saleStates';

const THEMES = { upcoming: tagTheme.hazyBlue, onSale: tagTheme.hazyRed, ended: tagTheme.grey };

/** The sale state as a chip. A state without a label renders nothing. */
export function CarStatusTag({ statusNum }: { statusNum?: number }) {
  const label = CAR_STATUS_TYPE_NAME[statusNum ?? 0];
  if (!label) return <View />;
  const { background, text } = THEMES[getSaleStateLook(statusNum).tagClass];
  return (
    <View style={[chip, { backgroundColor: background }]}>
      <Typography.L10 color={text}>{label}</Typography.L10>
    </View>
  );
}
