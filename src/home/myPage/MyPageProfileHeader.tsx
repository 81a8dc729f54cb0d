import { StyleSheet, View } from 'react-native';

import { logToAirbridgeAndBraze } from '@/core/analytics/logAction';
import { retryFailedQueries } from '@/core/api/query';
import { addComma } from '@/core/format';
import { navigate } from '@/core/navigation/navigation';
import { MY_ACTIVITY, MY_POINT } from '@/core/navigation/routeNames';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { isEmpty } from '@/core/utils';
import { useGetPoint } from '@/points/pointQueries';
import { BrandBadgeList } from '@/posts/badges/BrandBadge';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { LoadFailureLine } from '@/ui/layout/LoadFailure';
import { Typography } from '@/ui/text/Typography';

import { FROM_MY_PAGE, logMemberClick } from './myPageEvents';
import { isUserInfo, useFetchMyData } from './myPageQueries';
import { MyPointCard, MyPointLoadFailure } from './MyPointCard';

function openMyActivity(): void {
  logMemberClick('MY 활동');
  navigate(MY_ACTIVITY, { index: 0, ...FROM_MY_PAGE });
}

function openMyPoints(): void {
  logMemberClick('나의 포인트');
  logToAirbridgeAndBraze('view_mypoint', { action: '나의 포인트 페이지' });
  navigate(MY_POINT, FROM_MY_PAGE);
}

/** The member's name, level and points, at the top of "my page". */
export function MyPageProfileHeader() {
  const userId = useAppSelector((state) => state.auth.userId);
  const { data: profile, isMissing } = useFetchMyData(userId);
  const { pointData, isPointMissing, refetchPoint } = useGetPoint();

  if (!isUserInfo(profile)) return null;
  const { nick_name, lv, point, next_point, user_brand, badge } = profile;
  return (
    <View style={styles.header}>
      {!!user_brand?.length && <BrandBadgeList badgeImages={badge?.owner_badge ?? []} />}
      <View style={styles.nameLine}>
        <Typography.H24 role="heading" numberOfLines={1} style={styles.name}>
          {nick_name}
        </Typography.H24>
        <EventButton hitSlop={hitSlop10} style={styles.activity} onPress={openMyActivity}>
          <Typography.L12 isBold>MY 활동</Typography.L12>
        </EventButton>
      </View>
      <View style={styles.level}>
        {isMissing ? (
          <LoadFailureLine text="회원 정보를 불러오지 못했습니다." onRetry={retryFailedQueries} />
        ) : (
          <Typography.L13 color={Colors.base.grey700}>
            <Typography.L13 isBold>{`Lv.${lv ?? '-'}`}</Typography.L13>
            {!isEmpty(point) && !isEmpty(next_point) && `( ${addComma(point)} / ${addComma(next_point)}점 )`}
          </Typography.L13>
        )}
      </View>
      {isPointMissing ? (
        <MyPointLoadFailure onRetry={refetchPoint} />
      ) : (
        <MyPointCard title="나의 포인트" point={pointData?.balance} onPressTab={openMyPoints} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  // The height includes room for badges. So the content below doesn't move when the badges are loaded.
  header: {
    height: 241,
    justifyContent: 'flex-end',
    paddingHorizontal: 20,
    paddingBottom: 24,
    backgroundColor: Colors.base.grey100,
  },
  nameLine: { flexDirection: 'row', alignItems: 'center', gap: 12, marginTop: 8 },
  name: { flex: 1 },
  activity: {
    height: 30,
    justifyContent: 'center',
    paddingHorizontal: 12,
    borderWidth: 1,
    borderColor: Colors.base.grey300,
    borderRadius: 15,
    backgroundColor: Colors.base.white,
  },
  level: { marginTop: 6, marginBottom: 24 },
});
