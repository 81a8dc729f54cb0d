import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import { airbridgeEvent } from '@/core/analytics/eventLog';
import { logAction } from '@/core/analytics/logAction';
import { retryFailedQueries } from '@/core/api/query';
import { navigate } from '@/core/navigation/navigation';
import { POINT_GUIDE, POINT_STORE } from '@/core/navigation/routeNames';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { LoadFailureLine } from '@/ui/layout/LoadFailure';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import { handleStyle } from '../handleStyle';
import { BALANCE_FAILURE, useGetPoint } from '../pointQueries';
import { ServerText } from './ServerText';
import { PointBalanceSkeleton } from './skeletons';

type Props = {
  isPointHeaderFetched: boolean;
  isPointListFetched: boolean;
  setIsPointHeaderFetched: (isFetched: true) => void;
};

function openStore(): void {
  navigate(POINT_STORE);
  logAction('mypoint_use_click', '사용하기');
}

/** Shows the balance. A skeleton is shown until both the balance and the point history below it have loaded. */
export function PointBalanceHeader({
  isPointHeaderFetched,
  isPointListFetched,
  setIsPointHeaderFetched,
}: Props) {
  const { pointData, isPointMissing } = useGetPoint();

  useEffect(() => {
    // `isPointMissing` means that the load has failed. The skeleton then disappears as well.
    if (pointData || isPointMissing) setIsPointHeaderFetched(true);
  }, [pointData, isPointMissing, setIsPointHeaderFetched]);

  if (!isPointHeaderFetched || !isPointListFetched) return <PointBalanceSkeleton />;
  const { description, style } = pointData ?? {};
  return (
    <View style={styles.block}>
      <View style={styles.line}>
        <ServerText serverStyle={handleStyle(style?.title, {})}>사용 가능한 포인트</ServerText>
        <CachedImage source={require('@/Assets/Images/Point/point_mypage.png')} style={styles.coin} />
        <EventButton
          hitSlop={hitSlop10}
          style={styles.chip}
          events={[airbridgeEvent('mypoint_info_click', { action: '포인트 적립 안내' })]}
          onPress={() => navigate(POINT_GUIDE, { from: 'mypoint' })}
        >
          <Typography.L11 color={Colors.base.grey700}>포인트 적립 안내</Typography.L11>
        </EventButton>
      </View>
      {isPointMissing ? (
        <LoadFailureLine text={BALANCE_FAILURE} onRetry={retryFailedQueries} />
      ) : (
        <View style={styles.line}>
          <ServerText
            serverStyle={handleStyle(style?.description, {})}
            lineHeight={40}
            style={styles.balance}
          >
            {description}
          </ServerText>
          <EventButton style={styles.use} onPress={openStore}>
            <Typography.L14 isBold color={Colors.base.white}>
              사용하기
            </Typography.L14>
          </EventButton>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  block: { minHeight: 117, marginBottom: 10, paddingHorizontal: 20, justifyContent: 'center', gap: 8 },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
  coin: { width: 24, height: 24, marginLeft: 4, alignSelf: 'flex-start' },
  chip: {
    height: 24,
    marginLeft: 8,
    paddingHorizontal: 10,
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 12,
    borderColor: Colors.base.grey300,
  },
  balance: { flexGrow: 1 },
  use: {
    height: 40,
    paddingHorizontal: 18,
    justifyContent: 'center',
    borderRadius: 4,
    backgroundColor: Colors.base.grey900,
  },
});
