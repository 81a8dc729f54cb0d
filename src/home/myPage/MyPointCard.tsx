import { StyleSheet, View } from 'react-native';

import { addComma } from '@/core/format';
import { Colors } from '@/core/theme';
import { isEmpty } from '@/core/utils';
import { BALANCE_FAILURE } from '@/points/pointQueries';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { LoadFailureLine } from '@/ui/layout/LoadFailure';
import { RemoteIcon } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

type Props = {
  title: string;
  /** The member's points. Undefined while they load. */
  point: number | null | undefined;
  onPressTab: () => void;
};

/** The number of points that the member can spend. A press opens the list of points. */
export const MyPointCard = ({ title, point, onPressTab }: Props) => (
  <EventButton style={styles.card} onPress={onPressTab}>
    <View>
      <Typography.L12 color={Colors.base.grey700}>{title}</Typography.L12>
      <View style={styles.balance}>
        <Typography.H20>{isEmpty(point) ? '-' : addComma(point)}</Typography.H20>
        <RemoteIcon name="pictogram-regular-point" size={20} />
      </View>
    </View>
    <Icon name="arrow_right" color={Colors.base.grey400} />
  </EventButton>
);

export const MyPointLoadFailure = ({ onRetry }: { onRetry: () => void }) => (
  <View style={styles.card}>
    <LoadFailureLine text={BALANCE_FAILURE} onRetry={onRetry} />
  </View>
);

const styles = StyleSheet.create({
  card: {
    height: 80,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingLeft: 20,
    paddingRight: 14,
    borderRadius: 12,
    backgroundColor: Colors.base.white,
  },
  balance: { flexDirection: 'row', alignItems: 'center', gap: 4, marginTop: 4 },
});
