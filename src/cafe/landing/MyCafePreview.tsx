import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { navigate, openLogin } from '@/core/navigation/navigation';
import { CAFE, MY_CAFE } from '@/core/navigation/routeNames';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { Skeleton } from '@/ui/layout/Placeholders';
import { Typography } from '@/ui/text/Typography';

import { MyCafePreviewRow } from './MyCafePreviewRow';
import { SectionHeading } from './SectionHeading';
import { createCafeClickEvents } from '../cafeEvents';
import type { JoinedCafePreview, JoinedCafes } from '../types';

/** The number of cafes in the preview. If the member has joined more, a button opens the complete list. */
const PREVIEW_COUNT = 3;

/** `reply` contains the joined cafes. It is undefined while they load, and for guests. */
type Props = { reply?: JoinedCafes<JoinedCafePreview> };

/** Shows the first cafes that the member has joined, and a button that opens the complete list. */
export function MyCafePreview({ reply }: Props) {
  const isLoggedIn = useIsLoggedIn();
  const cafes = isLoggedIn ? reply?.data : undefined;
  // The server may not send the number of cafes. Then there may be more than those in the preview.
  const { total_count: count } = reply ?? {};
  const mayHaveMore = !!cafes?.length && (count ?? Infinity) > PREVIEW_COUNT;
  return (
    <View style={styles.block}>
      <SectionHeading title="내 카페">
        {!!cafes?.length && !!count && (
          <Typography.H18 color={Colors.primary.red_kavrin}>{count}</Typography.H18>
        )}
        {mayHaveMore && (
          <EventButton
            events={createCafeClickEvents('my_cafe_all_click', '내 카페 모두보기 클릭')}
            hitSlop={hitSlop10}
            style={styles.all}
            onPress={() => navigate(CAFE, { screen: MY_CAFE })}
          >
            <Typography.L13 color={Colors.base.grey600}>모두보기</Typography.L13>
          </EventButton>
        )}
      </SectionHeading>
      {!isLoggedIn && <LoginPrompt />}
      {isLoggedIn && !cafes && <CafePlaceholders />}
      {cafes?.length === 0 && <NoJoinedCafes />}
      {cafes?.map((cafe, index) => (
        <MyCafePreviewRow key={cafe.id} item={cafe} hasRule={index > 0} />
      ))}
    </View>
  );
}

const Line = ({ children }: { children: ReactNode }) => (
  <Typography.P14 color={Colors.base.grey600} style={styles.line}>
    {children}
  </Typography.P14>
);

/** Grey boxes in the size of the cafes that are loading. */
const CafePlaceholders = () => (
  <View accessible role="progressbar" aria-label="불러오는 중">
    {Array.from({ length: PREVIEW_COUNT }, (_, index) => (
      <View key={index} style={styles.loading}>
        <Skeleton width={54} height={54} borderRadius={27} />
        <View style={styles.loadingTexts}>
          <Skeleton width={120} height={16} />
          <Skeleton width={200} height={13} />
        </View>
      </View>
    ))}
  </View>
);

/** Says that the member has not joined any cafe yet. */
export const NoJoinedCafes = () => (
  <View style={[styles.empty, styles.heightOfOneCafe]}>
    <Line>아직 가입한 카페가 없으시네요.</Line>
    <Line>지금 카페에 가입해 보세요!</Line>
  </View>
);

/** Guests see this instead of their cafes. */
const LoginPrompt = () => (
  <View style={styles.empty}>
    <Line>로그인하고, 가입 카페를 둘러보세요.</Line>
    <EventButton
      events={createCafeClickEvents('my_cafe_login_click', '내 카페 로그인 클릭')}
      style={styles.login}
      onPress={() => openLogin({ from: 'cafe' })}
    >
      <Typography.L14 isBold color={Colors.base.white}>
        로그인
      </Typography.L14>
    </EventButton>
  </View>
);

const styles = StyleSheet.create({
  block: { paddingBottom: 8 },
  all: { marginLeft: 'auto' },
  empty: { height: 110, alignItems: 'center', justifyContent: 'center' },
  // After the first join, a cafe replaces this text. Because both are equally high, the rows below don't move.
  heightOfOneCafe: { height: 82 },
  loading: { height: 82, flexDirection: 'row', alignItems: 'center', gap: 12, marginHorizontal: 20 },
  loadingTexts: { gap: 10 },
  line: { textAlign: 'center' },
  login: {
    marginTop: 10,
    paddingVertical: 10,
    paddingHorizontal: 32,
    borderRadius: 4,
    backgroundColor: Colors.primary.red_kavrin,
  },
});
