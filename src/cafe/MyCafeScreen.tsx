import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import { MembersOnly } from '@/accounts/MembersOnly';
import { navigate } from '@/core/navigation/navigation';
import { CAFE, CAFE_DETAIL } from '@/core/navigation/routeNames';
import { useRefreshOnScreenFocus } from '@/core/navigation/useRefreshOnFocus';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { Colors } from '@/core/theme';
import type { CafeListItem } from '@/posts/forums';
import { useRefetch } from '@/posts/lists/useRefetch';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';
import { LoadingOrFailure } from '@/ui/layout/LoadingOrFailure';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';
import { Typography } from '@/ui/text/Typography';

import { logCafeAction } from './cafeEvents';
import { useFetchMyCafes } from './cafeQueries';
import { InfiniteFeedList } from './InfiniteFeedList';
import { NoJoinedCafes } from './landing/MyCafePreview';
import { CafeRow } from './rows/CafeRow';

function openJoinedCafe({ id }: CafeListItem): void {
  navigate(CAFE, { screen: CAFE_DETAIL, params: { forumId: id, from: 'bookmark_forum' } });
  logCafeAction('my_cafe_all_detail_click', '카페 상세 클릭');
}

/** Lists all cafes that the member has joined. */
export default function MyCafeScreen() {
  const query = useFetchMyCafes();
  const { data: joinedCafes, isLoading, refetch } = query;
  const { isRefetching, onRefetch } = useRefetch(refetch);
  useLoadingOverlay(isLoading);
  useRefreshOnScreenFocus(refetch, useIsLoggedIn());
  useEffect(() => logCafeAction('view_my_cafe_all', '내 카페 모두보기 목록'), []);

  const totalCount = joinedCafes?.total_count;
  return (
    <>
      <ScreenHeader isBorderBottom>
        <View accessible accessibilityRole="header" style={styles.title}>
          <Typography.P16>내 카페</Typography.P16>
          {!!totalCount && <Typography.P16 color={Colors.primary.red_kavrin}>{totalCount}</Typography.P16>}
        </View>
      </ScreenHeader>
      <MembersOnly>
        <InfiniteFeedList
          data={joinedCafes?.data}
          renderItem={({ item }) => <CafeRow item={item} onPressItem={openJoinedCafe} />}
          ListEmptyComponent={
            joinedCafes ? undefined : (
              <LoadingOrFailure query={query} failureText="카페를 불러오지 못했습니다." />
            )
          }
          header={joinedCafes?.data.length === 0 ? <NoJoinedCafes /> : null}
          contentContainerStyle={styles.list}
          isRefreshing={isRefetching}
          onRefresh={() => void onRefetch()}
        />
      </MembersOnly>
    </>
  );
}

const styles = StyleSheet.create({ title: { flexDirection: 'row', gap: 2 }, list: { paddingVertical: 8 } });
