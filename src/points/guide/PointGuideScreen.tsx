/*
 * Lists the ways to earn points as cards, taken from a fixed table and filtered by remote switches
 * and the login state. Two sources load independently: the remote variables decide which cards
 * exist and hold back the whole list, while the point amounts only fill in the texts and may
 * arrive later or fail. Each table entry describes itself through a formatter that the screen
 * passes in, so the table can stay outside the component.
 */
import { useEffect, useEffectEvent, type ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { addComma } from '@/core/format';
import { navigate } from '@/core/navigation/navigation';
import { openTab } from '@/core/navigation/openTab';
import * as routes from '@/core/navigation/routeNames';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { Colors } from '@/core/theme';
import type { DEFAULT_REMOTE_VARIABLES } from '@/integrations/device/remoteVariables';
import { useRemoteVariables } from '@/integrations/device/useRemoteVariables';
import { LoadFailureLine } from '@/ui/layout/LoadFailure';

import { Accent } from '../Accent';
import { useFetchPointVariables } from '../pointQueries';
import { findAmount } from '../pointVariables';
import type { PointVariable } from '../types';
import { PointGuideCard, PointGuideSkeleton, type PointGuideCardProps } from './PointGuideCard';

const FAILURE = '적립 포인트를 불러오지 못했습니다.';

/** The names of the cards. For each card, a remote variable says whether the card is shown. */
type EarnSwitch = keyof typeof DEFAULT_REMOTE_VARIABLES.myPage.point.earn;

/**
 * The index is left out because it depends on which cards are shown, and the description because
 * it needs amounts that are known only in the component.
 */
type WayToEarn = Omit<PointGuideCardProps, 'index' | 'description'> & {
  describe: (amount: (type: PointVariable['type']) => string) => ReactNode;
};

/**
 * The `Record` type makes the compiler demand an entry for every remote switch. The order of the
 * entries is the order of the cards on the screen.
 */
const WAYS_TO_EARN: Record<EarnSwitch, WayToEarn> = {
  assign: {
    title: '신규 회원가입',
    image: ['point/guide/new_user.png', { width: '30%', height: '27%' }],
    describe: (amount) => (
      <>
        가입하시면 가입 축하 <Accent>{amount('SIGN_UP')}</Accent>
        {'를 지급해 드려요!\n신규 회원가입 후 바로 지급'}
      </>
    ),
    buttonTitle: '신규 회원가입',
    // Only guests get to press this, since the card is hidden from members who are logged in.
    navigateTo: () => openTab({ screen: routes.TAB_MY_PAGE }),
  },
  invite: {
    title: '친구 초대 이벤트',
    image: ['point/guide/invite_point.png', { width: '28.75%', height: '30%' }],
    describe: (amount) => (
      <>
        {'내가 보낸 링크로 친구가 카브린에 가입하면\n'}
        <Accent>{amount('REFERRAL')}</Accent>를 지급해 드려요!
      </>
    ),
    buttonTitle: '친구 초대하기',
    navigateTo: () => navigate(routes.INVITE),
  },
  write: {
    title: '커뮤니티 글작성',
    image: ['point/guide/community_write.png', { width: '25%', height: '24%' }],
    describe: () => (
      <>
        {'카브린 커뮤니티 탭에서 글작성을 하시면\n'}
        <Accent>최대 5,000P</Accent>를 받을 수 있습니다.
      </>
    ),
    buttonTitle: '커뮤니티 가기',
    // The community screen is nested in its tab, so its own parameters go one level deeper.
    navigateTo: () =>
      openTab({
        screen: routes.TAB_COMMUNITY,
        params: { screen: routes.COMMUNITY, params: { tabType: 'all', from: 'point_guide' } },
      }),
  },
  roulette: {
    title: '카브린런 룰렛 이벤트',
    image: ['point/guide/roulette.png', { width: '26%', height: '33%' }],
    describe: (amount) => (
      <>
        {'무료 룰렛으로 포인트 부자 도전!\n'}
        <Accent>최대 {amount('ROULETTE')}</Accent>를 받을 수 있습니다.
      </>
    ),
    buttonTitle: '카브린런 바로가기',
    navigateTo: () => navigate(routes.KAVRIN_RUN),
  },
};

/**
 * `Object.keys` is typed as returning plain strings. The cast holds because the table has exactly
 * the keys of `EarnSwitch`.
 */
const CARD_KEYS = Object.keys(WAYS_TO_EARN) as EarnSwitch[];

/** Shows a card for each way to earn points. */
export default function PointGuideScreen() {
  const { from } = useRouteParams<'PointGuide'>();
  const isLoggedIn = useIsLoggedIn();
  const { variables, isFinal } = useRemoteVariables();
  const { variables: amounts, isPending, refetch } = useFetchPointVariables();

  // The effect event reads `from` without making it a dependency, so a changed parameter doesn't
  // log another view. The effect stands before the early return below, as hooks must, and so the
  // view is logged even while skeletons are showing.
  const logView = useEffectEvent(() => logAction('view_point_info', '포인트 적립 안내 페이지', { from }));
  useEffect(() => logView(), []);

  // An amount of 3000 reads "3,000P". A missing amount and an amount of 0 both read "- ", so the
  // sentences stay complete while loading or after a failure.
  function formatAmount(type: PointVariable['type']): string {
    const amount = findAmount(amounts, type);
    return amount ? `${addComma(amount)}P` : '- ';
  }

  // Until the remote variables are received, it is unknown which cards will be shown.
  if (!isFinal) {
    return (
      <View aria-busy style={[styles.screen, styles.cards]}>
        <PointGuideSkeleton />
        <PointGuideSkeleton />
      </View>
    );
  }

  const { earn } = variables.myPage.point;
  // With all four switches on, a guest sees four cards. A member sees three, without the one about
  // signing up.
  const shownKeys = CARD_KEYS.filter((key) => {
    const isAboutSigningUp = key === 'assign';
    return earn[key] && !(isAboutSigningUp && isLoggedIn);
  });
  // The failure line appears only when there are no amounts at all and no first load is pending;
  // amounts that are already there keep it hidden. It stands outside the scroll view, so it stays
  // visible while the cards scroll.
  return (
    <View style={styles.screen}>
      <ScrollView contentContainerStyle={styles.cards}>
        {shownKeys.map((key, position) => {
          // `describe` is taken out because the card expects `description` instead. Numbering by
          // position in the filtered list leaves no gaps: if the first card is hidden, the
          // invitation becomes 1.
          const { describe, ...card } = WAYS_TO_EARN[key];
          return (
            <PointGuideCard
              key={key}
              {...card}
              index={position + 1}
              description={() => describe(formatAmount)}
            />
          );
        })}
      </ScrollView>
      {/* This message appears later than the cards. It is below the cards, so that they don't move. */}
      {!amounts && !isPending && (
        <View style={styles.failure}>
          <LoadFailureLine text={FAILURE} onRetry={() => void refetch()} />
        </View>
      )}
    </View>
  );
}

/**
 * `cards` lays out both the skeletons and the real list, so the cards appear where the skeletons
 * were.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.base.white },
  cards: { padding: 20, paddingBottom: 40, gap: 16 },
  failure: { paddingVertical: 12, paddingHorizontal: 20 },
});
