import { View } from 'react-native';

import { CAR_STATUS_TYPE_NAME } from '@/core/config/constants';
import { tagTheme } from '@/ui/cards/TagChip';
import { Typography } from '@/ui/text/Typography';

import { chipStyle } from './chip';
import { getSaleStateDisplay } from './saleStates';

const TAG_THEMES = { upcoming: tagTheme.hazyBlue, onSale: tagTheme.hazyRed, ended: tagTheme.grey };

/** A small label with the sale state of a car. It is empty for a state that has no name. */
export function CarStatusTag({ statusNum }: { statusNum?: number }) {
  const label = CAR_STATUS_TYPE_NAME[statusNum ?? 0];
  if (!label) return <View />;
  const { background, text } = TAG_THEMES[getSaleStateDisplay(statusNum).tagClass];
  return (
    <View style={[chipStyle, { backgroundColor: background }]}>
      <Typography.L10 color={text}>{label}</Typography.L10>
    </View>
  );
}
