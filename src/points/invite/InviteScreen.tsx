/*
 * Builds the invitation page from three sources: remote variables give the landing picture, the
 * referral query gives the member's own figures, and the point variables give the usual reward
 * while those figures are missing. The login state decides between two variants: guests see the
 * general part and a button that leads to the login, while members also get the status box and two
 * explaining pictures. A press of the bottom button runs from the login check through the link
 * request to the share dialog, and the pending state of that request goes back to the button.
 */
import { useEffect, useEffectEvent } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { logToAirbridgeAndBraze } from '@/core/analytics/logAction';
import { REFERRAL } from '@/core/api/apiPaths';
import { queryClient } from '@/core/api/query';
import { WEB_MAX_WIDTH } from '@/core/config/constants';
import { addComma } from '@/core/format';
import { openLogin, RETURN_TO_OPENER } from '@/core/navigation/navigation';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { Colors } from '@/core/theme';
import { isEmpty } from '@/core/utils';
import { useRemoteVariables } from '@/integrations/device/useRemoteVariables';
import { showLoadError } from '@/integrations/pages/pageToasts';
import { useRefetch } from '@/posts/lists/useRefetch';
import { LoadFailureLine } from '@/ui/layout/LoadFailure';
import { autoHeight, stacked, useIsNarrow } from '@/ui/layout/useIsNarrow';
import { showFailure } from '@/ui/overlays/showFailure';
import { CachedImage } from '@/ui/pictures/images';
import { PullToRefresh } from '@/ui/scroll/PullToRefresh';
import { onShare } from '@/ui/share/share';
import { Typography } from '@/ui/text/Typography';

import { Accent } from '../Accent';
import { getPictureSource } from '../pictureSource';
import { useFetchPointVariables, useFetchReferral, useMutateShare } from '../pointQueries';
import { findAmount, formatPoints } from '../pointVariables';
import type { ReferralSummary } from '../types';
import { BOTTOM_BUTTON_HEIGHT, BottomButton } from './BottomButton';

/**
 * Query keys match by their beginning, so removing this key also drops cached queries that have
 * further parts after `REFERRAL`.
 */
const queryKey = [REFERRAL];

/** Explains the reward for inviting friends, and lets the member share an invitation link. */
export default function InviteScreen() {
  const { from } = useRouteParams<'Invite'>();
  const isLoggedIn = useIsLoggedIn();
  const { landingImg } = useRemoteVariables().variables.invite;
  // No `referral` while nothing is being fetched is taken as a failed load. Only then does the
  // status box get its `onRetry`, so the failure line disappears as soon as a retry starts.
  const { referral, isFetching, refetch } = useFetchReferral();
  const { isRefetching, onRefetch } = useRefetch(refetch);
  // The fallback for both rewards, for guests and for the time before the referral data has
  // arrived.
  const usualAmount = findAmount(useFetchPointVariables().variables, 'REFERRAL');
  const share = useMutateShare();
  const window = useWindowDimensions();

  // An effect event reads the current `from` and `isLoggedIn` without making them dependencies of
  // the effect. The view is therefore logged on opening, and not again when the user logs in on
  // this page.
  const logView = useEffectEvent(() =>
    sendLogEvent({ braze: 'view_invite' }, { braze: { action: '추천인 페이지 조회', from, isLoggedIn } }),
  );
  // The cleanup discards the member's figures on leaving, so the next visit does not start with
  // old numbers from the cache.
  useEffect(() => {
    logView();
    return () => queryClient.removeQueries({ queryKey });
  }, []);

  /** Requests the member's invitation link from the server, and then opens the dialog to share it. */
  function requestAndShareLink(): void {
    // `share.isPending` is true from here until the request settles, and keeps the bottom button
    // busy for that time.
    share.mutate(
      { from: 'referral', event_category: 'user_referral_share' },
      {
        // A reply that arrives may still bring no link. The dialog opens only with both the
        // message "OK" and a non-empty link; otherwise the user gets the load error.
        onSuccess: ({ data: reply }) => {
          const url = reply?.data?.link_uri;
          if (reply?.message === 'OK' && url) void onShare({ url, title: '', contentType: 'referrer' });
          else showLoadError();
        },
        onError: (failure) => showFailure(failure, '에러가 발생했습니다.'),
      },
    );
  }

  // The event at the end is logged for both branches, without waiting for the link or the login.
  // Its `isLoggedIn` tells which branch was taken.
  function shareLinkOrOpenLogin(): void {
    if (isLoggedIn) requestAndShareLink();
    else openLogin({ from: 'referral', routeName: RETURN_TO_OPENER });
    logToAirbridgeAndBraze('invite_link_share_click', { action: '초대 링크 보내기 버튼 클릭', isLoggedIn });
  }

  // For a guest, the pull does nothing, because the figures that it would reload are shown to
  // members only.
  function refresh(): void {
    if (isLoggedIn) void onRefetch();
  }

  /** Returns an amount such as "3,000P". While no amount is known, returns the word "points". */
  function describeReward(amount: number | undefined): string {
    // `??` passes over null and undefined only. With a usual amount of 3000, a missing amount
    // becomes 3000, but a member's amount of 0 stays 0.
    const known = amount ?? usualAmount;
    return isEmpty(known) ? '포인트' : formatPoints(known);
  }
  // `referee_point` goes to the invited friend and `referrer_point`, in the headline, to the
  // member who invites. Swapping them would promise each side the other's reward.
  const friendReward = describeReward(referral?.point?.referee_point);
  // The pictures and boxes are sized from this capped width, so they stop growing in a wide
  // browser window. At a width of 400, the landing picture is 244 wide and about 194 high, and the
  // boxes are 324 wide.
  const width = Math.min(window.width, WEB_MAX_WIDTH);
  const isNarrow = useIsNarrow();
  const boxWidth = width * 0.81;
  return (
    <View style={styles.screen}>
      <ScrollView
        contentContainerStyle={styles.column}
        refreshControl={<PullToRefresh isRefreshing={isRefetching} onRefresh={refresh} />}
      >
        <Typography.H28 role="heading" lineHeight={38} style={styles.headline}>
          {'친구 초대하고\n함께 '}
          <Accent>{describeReward(referral?.point?.referrer_point)}</Accent> 받기!
        </Typography.H28>
        <Typography.D14 color={Colors.base.grey700} style={styles.lead}>
          친구가 카브린에 회원가입하면 <Typography.D14 isBold>{friendReward}</Typography.D14>를 드립니다.
        </Typography.D14>
        <CachedImage
          source={{ uri: landingImg }}
          resizeMode="contain"
          style={{ width: width * 0.61, height: (width * 0.61 * 254) / 320 }}
        />
        <View style={[styles.reward, { width: boxWidth }, isNarrow && [stacked, autoHeight]]}>
          <Typography.L16 color={Colors.base.white}>나와 친구 모두</Typography.L16>
          <Typography.H24 color={Colors.base.white}>{friendReward}</Typography.H24>
        </View>
        {isLoggedIn && (
          <>
            <InviteStatus
              referrer={referral?.referrer}
              width={boxWidth}
              onRetry={!referral && !isFetching ? () => void refetch() : undefined}
            />
            <CachedImage
              accessibilityLabel="친구에게 링크를 보내고, 친구가 가입하면 함께 포인트를 받아요"
              source={getPictureSource('point/referrer/invite-guide.png')}
              resizeMode="contain"
              style={{ width, height: width / 2 }}
            />
            <CachedImage
              accessibilityLabel="이렇게 적립돼요. 친구가 내 링크로 처음 가입하면 적립돼요. 같은 휴대전화 번호로는 한 번만 받을 수 있어요. 친구도 가입하면 바로 포인트를 받아요. 꼭 확인해 주세요. 이미 가입한 적이 있는 친구는 적립되지 않아요. 링크가 만료되면 새 링크를 다시 보내 주세요. 부정한 방법으로 받은 포인트는 회수될 수 있어요."
              source={getPictureSource('point/referrer/invite-notice.png')}
              resizeMode="contain"
              style={{ width, height: (width * 560) / 360 }}
            />
          </>
        )}
      </ScrollView>
      <BottomButton
        text={isLoggedIn ? '초대 링크 보내기' : '로그인 후 초대 링크 보내기'}
        isBusy={share.isPending}
        onPress={shareLinkOrOpenLogin}
      />
    </View>
  );
}

type StatusProps = {
  /**
   * Undefined until the referral data has been loaded, and also after a failed load.
   */
  referrer: ReferralSummary['referrer'];
  width: number;
  /** Reloads the numbers. Only defined if they could not be loaded. */
  onRetry?: () => void;
};

/** Shows how many invited friends have signed up, and how many points the member has received for them. */
function InviteStatus({ referrer, width, onRetry }: StatusProps) {
  // The empty object turns a missing `referrer` into two undefined figures, which are then shown
  // as "-" instead of as a number that nobody has confirmed.
  const { referral_done_count: friends, referral_point: points } = referrer ?? {};
  // Pairs of label and finished text; three friends give "3명". The labels also serve as React
  // keys, so they must differ.
  const figures = [
    ['가입한 친구', isEmpty(friends) ? '-' : `${addComma(friends)}명`],
    ['내가 받은 포인트', isEmpty(points) ? '-' : formatPoints(points)],
  ];
  // The dividing line is a left border on figures after the first, so a further pair in `figures`
  // would get its own line without a change here.
  return (
    <View style={[styles.status, { width }]}>
      <Typography.H16 role="heading">나의 초대 현황</Typography.H16>
      {onRetry && <LoadFailureLine text="초대 현황을 불러오지 못했습니다." onRetry={onRetry} />}
      <View style={styles.figures}>
        {figures.map(([name, figure], index) => (
          <View key={name} accessible style={[styles.figure, index > 0 && styles.divided]}>
            <Typography.L13 color={Colors.base.grey600} style={styles.figureName}>
              {name}
            </Typography.L13>
            <Typography.H20>{figure}</Typography.H20>
          </View>
        ))}
      </View>
    </View>
  );
}

/**
 * The bottom padding of `column` lets the last picture scroll clear of the bar that lies over the
 * page. The fixed height of `reward` suits a single row; on a narrow screen, the styles that come
 * after it in the array replace the row and the height.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.base.white },
  column: { alignItems: 'center', paddingBottom: BOTTOM_BUTTON_HEIGHT },
  headline: { marginTop: 24, textAlign: 'center' },
  lead: { marginTop: 12, marginBottom: 24, paddingHorizontal: 8, textAlign: 'center' },
  reward: {
    height: 76,
    marginVertical: 16,
    paddingHorizontal: 24,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    borderRadius: 12,
    backgroundColor: Colors.base.black,
  },
  status: {
    marginBottom: 16,
    padding: 20,
    alignItems: 'center',
    gap: 16,
    borderWidth: 1,
    borderRadius: 12,
    borderColor: Colors.base.grey250,
  },
  figures: { width: '100%', flexDirection: 'row' },
  figure: { flex: 1, alignItems: 'center', gap: 6 },
  figureName: { textAlign: 'center' },
  divided: { borderLeftWidth: 1, borderLeftColor: Colors.base.grey200 },
});
