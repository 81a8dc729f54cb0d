import { createContext, use, useState } from 'react';
import { StyleSheet } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { openLogin } from '@/core/navigation/navigation';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { getStore, useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { Toast } from '@/ui/overlays/Toast';
import { useSending } from '@/ui/overlays/useSending';
import { Typography } from '@/ui/text/Typography';

import { refreshCafeLists, showJoinInPlace } from '../cafeLists';
import { TRY_AGAIN } from '../cafeTexts';
import { patchMembership } from '../reloadCafe';
import { joinCafe } from '../sentCafe';
import { BOOKMARK_STATUS } from '../types';

/** The event of each place where the button stands. */
const SOURCES = {
  cafe_srch: { name: 'cafe_srch_join_click', screen: 'cafe_srch' },
  popular_cafe: { name: 'popular_cafe_join_click', screen: 'cafe' },
  cafe_detail: { name: 'cafe_detail_join_click', screen: 'cafe' },
};

/** Hears of each join in a list, before anything moves for it. */
export const JoinListener = createContext(() => undefined as void);

export type JoinSource = keyof typeof SOURCES;

type Props = {
  isJoined: boolean;
  cafeId: number;
  from?: JoinSource;
  /** Of the button before joining. */
  fontColor?: string;
  backgroundColor?: string;
};

function sendJoinClick(from: JoinSource): void {
  const { name, screen } = SOURCES[from];
  const action = '카페 가입하기 클릭';
  sendLogEvent(
    { airbridge: name, braze: 'cafe_join_click' },
    { airbridge: { action, screen }, braze: { action } },
  );
}

/** A list may hand its row to another cafe, and a join that is under way must not show there. */
export const CafeJoinButton = (props: Props) => <JoinButton key={props.cafeId} {...props} />;

function JoinButton({ isJoined, cafeId, from, fontColor, backgroundColor }: Props) {
  const isLoggedIn = useIsLoggedIn();
  const [isShownJoined, setIsShownJoined] = useState(isJoined);
  // A row's item never learns of a join that its page takes back, so the row listens to the page as well.
  const stateOnPage = useAppSelector(({ forum: { forumInfoData: cafe } }) =>
    cafe.id === cafeId ? cafe.subscribe_state : undefined,
  );
  const [followed, setFollowed] = useState({ isJoined, stateOnPage });
  if (followed.isJoined !== isJoined || followed.stateOnPage !== stateOnPage) {
    setFollowed({ isJoined, stateOnPage });
    if (followed.isJoined !== isJoined) setIsShownJoined(isJoined);
    else if (stateOnPage) setIsShownJoined(stateOnPage === BOOKMARK_STATUS.ON);
  }

  const tellList = use(JoinListener);
  const { send: join } = useSending(async () => {
    tellList();
    setIsShownJoined(true);
    try {
      await joinCafe(cafeId);
      patchMembership(cafeId, true);
      // The cafe's own page covers the lists.
      if (getStore().getState().forum.forumInfoData.id === cafeId) refreshCafeLists();
      else showJoinInPlace(cafeId);
      Toast.show('카페 가입이 완료 되었습니다.\n활동을 시작해 보세요!');
    } catch (failure) {
      setIsShownJoined(false);
      throw failure;
    }
  }, TRY_AGAIN);

  function press(): void {
    if (isLoggedIn) join();
    else openLogin({ from: 'cafe' });
    if (from) sendJoinClick(from);
  }

  return (
    <EventButton
      disabled={isShownJoined}
      hitSlop={hitSlop10}
      style={[styles.button, !isShownJoined && !!backgroundColor && { backgroundColor }]}
      onPress={press}
    >
      <Typography.L12 isBold color={isShownJoined ? Colors.base.grey400 : fontColor}>
        {isShownJoined ? '가입완료' : '가입하기'}
      </Typography.L12>
    </EventButton>
  );
}

const styles = StyleSheet.create({
  button: {
    width: 59,
    height: 28,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 4,
    backgroundColor: Colors.base.grey150,
  },
});
