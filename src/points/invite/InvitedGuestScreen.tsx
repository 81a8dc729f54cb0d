/*
 * Looks up the inviter by the code in the route, shows the gifts, and takes the friend's number
 * while the event is running. The page holds the state of `useInvitedForm` and shares it between
 * the form and the bottom button, because the button lies outside the form but depends on its
 * progress. A press either registers the number or scrolls to the form, whose position is reported
 * by its layout. An expired invitation covers the whole page, including the button.
 */
import { useEffect, useRef } from 'react';
import { StyleSheet, View, type ScrollViewInstance } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { V7_2 } from '@/core/api/apiPaths';
import { isYes } from '@/core/api/isYes';
import { noAutomaticRefetch, useQueryApi } from '@/core/api/query';
import { getServerURL } from '@/core/config/environment';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { KeyboardAvoider } from '@/ui/keyboard/KeyboardAvoider';
import { LoadFailureLine } from '@/ui/layout/LoadFailure';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import { getPictureSource } from '../pictureSource';
import type { RefereeLookup } from '../types';
import { BOTTOM_BUTTON_HEIGHT, BottomButton } from './BottomButton';
import { InvitedForm } from './InvitedForm';
import { InvitedGifts } from './InvitedGifts';
import { useInvitedForm } from './useInvitedForm';

/** The nickname that the server sends for an inviter who has closed the account. */
const WITHDRAWN = '탈퇴자';

/** The page that opens when a friend follows the link of an invitation. */
export default function InvitedGuestScreen() {
  const { referral } = useRouteParams<'InvitedGuest'>();
  // A missing `invited` or `submit` counts as an event that is not running. The form is then left
  // out and the button is disabled with a text that says so.
  const isEventRunning = useAppSelector((state) => Boolean(state.orvik.variable.invited?.submit?.enabled));
  // Encoding keeps characters such as "&" in the code from ending the parameter early. Without a
  // code, the query is disabled and the URL is not requested.
  const lookup = useQueryApi<RefereeLookup>(
    `${getServerURL()}${V7_2}/referral/referee?code=${encodeURIComponent(referral ?? '')}`,
    { queryConfig: { enabled: Boolean(referral), ...noAutomaticRefetch } },
  );
  // Called even if the form is not shown, since hooks must run in the same order on every render.
  const form = useInvitedForm(referral);
  const page = useRef<ScrollViewInstance>(null);
  // A ref and not state, because a new position needs no render; it is read at the next press.
  const formTop = useRef(0);

  useEffect(() => {
    sendLogEvent({ braze: 'view_invited_guest' }, { braze: { action: '피추천인 페이지 조회' } });
  }, []);

  /** Registers the number, or scrolls to the form if it is not complete yet. */
  function submit(): void {
    // `isReady` needs both the verified number and the consent. Until then the button is grey but
    // can be pressed, which leads the friend to what is left to do.
    if (form.isReady) form.register();
    else page.current?.scrollTo({ y: formTop.current, animated: true });
  }

  // The outer `data` is the reply that the query holds, and the inner one is a field of that
  // reply.
  const { referrer, point } = lookup.data?.data ?? {};
  const nickname = referrer?.nickname ?? '';
  // A reply without its `data` field counts as a failure too. Without a code there is nothing to
  // retry, so no failure line appears.
  const hasFailed = Boolean(referral) && !lookup.isFetching && !lookup.data?.data;
  const isExpired = isYes(referrer?.is_expired_code);
  return (
    <View style={styles.screen}>
      <View aria-hidden={isExpired} style={styles.screen}>
        <KeyboardAvoider ref={page} contentContainerStyle={styles.column}>
          <CachedImage
            accessibilityLabel="카브린"
            source={getPictureSource('point/referrer/kavrin.png')}
            style={styles.logo}
          />
          <Typography.H24 role="heading" style={[styles.headline, lookup.isLoading && styles.unseen]}>
            {!nickname || nickname === WITHDRAWN
              ? '선물이 도착했어요!'
              : `${nickname}님으로부터\n선물이 도착했어요!`}
          </Typography.H24>
          {hasFailed && (
            <View style={styles.failure}>
              <LoadFailureLine
                text="초대 정보를 불러오지 못했습니다."
                onRetry={() => void lookup.refetch()}
              />
            </View>
          )}
          <InvitedGifts nickname={nickname} point={point} />
          {isEventRunning && (
            <InvitedForm
              form={form}
              onLayout={({ nativeEvent }) => {
                // The form's outermost element is a fragment, so `y` is measured in the page's
                // content and not in a wrapper. It is reported again when something above, such as
                // the failure line, moves the form.
                formTop.current = nativeEvent.layout.y;
              }}
            />
          )}
        </KeyboardAvoider>
        <BottomButton
          text={isEventRunning ? '앱에서 포인트 사용하기' : '친구 초대 이벤트 종료'}
          disabled={!isEventRunning}
          isBusy={form.isRegistering}
          isGrey={!form.isReady}
          onPress={submit}
        />
      </View>
      {isExpired && (
        <View role="alert" style={styles.expired}>
          <Typography.H20 color={Colors.base.white}>이 링크는 만료되었습니다.</Typography.H20>
          <Typography.P16 color={Colors.base.white}>친구에게 다시 요청해주세요.</Typography.P16>
        </View>
      )}
    </View>
  );
}

/**
 * `unseen` hides the headline during the first load but keeps its space, so the general wording
 * does not flash up before the nickname is known.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.base.white },
  column: { alignItems: 'center', paddingBottom: BOTTOM_BUTTON_HEIGHT },
  logo: { width: 82, height: 30, marginTop: 28 },
  headline: { maxWidth: '100%', marginTop: 16, marginBottom: 24, paddingHorizontal: 20, textAlign: 'center' },
  failure: { width: '100%', paddingHorizontal: 20, marginBottom: 24 },
  unseen: { opacity: 0 },
  expired: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    backgroundColor: 'rgba(0, 0, 0, 0.86)',
  },
});
