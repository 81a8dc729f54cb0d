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

import { joinCafe } from '../cafeChanges';
import { refreshCafeLists, updateCafeListsAfterJoin } from '../cafeLists';
import { TRY_AGAIN } from '../cafeTexts';
import { updateMembershipInStore } from '../reloadCafe';
import { BOOKMARK_STATUS } from '../types';

/** The analytics event of a tap on the button, for each list or page that contains such a button. */
const CLICK_EVENTS = {
  cafe_srch: { name: 'cafe_srch_join_click', screen: 'cafe_srch' },
  popular_cafe: { name: 'popular_cafe_join_click', screen: 'cafe' },
  cafe_detail: { name: 'cafe_detail_join_click', screen: 'cafe' },
};

/** Contains a function of the list around the button. The button calls it when the user joins a cafe. */
export const JoinListenerContext = createContext(() => undefined as void);

export type JoinSource = keyof typeof CLICK_EVENTS;

type Props = {
  isJoined: boolean;
  cafeId: number;
  from?: JoinSource;
  /** The colors of the button until the user has joined the cafe. */
  fontColor?: string;
  backgroundColor?: string;
};

function logJoinClick(from: JoinSource): void {
  const { name, screen } = CLICK_EVENTS[from];
  const action = '카페 가입하기 클릭';
  sendLogEvent(
    { airbridge: name, braze: 'cafe_join_click' },
    { airbridge: { action, screen }, braze: { action } },
  );
}

/** The button with which the user joins a cafe. */
export const CafeJoinButton = (props: Props) => (
  // When the order of a list changes, a row may show another cafe. With this key, that cafe gets a new button.
  <JoinButton key={props.cafeId} {...props} />
);

/**
 * Returns whether the button shows the cafe as joined, and a function that changes this. `isJoined` comes from the data
 * of the list around the button.
 */
function useHasJoined(cafeId: number, isJoined: boolean) {
  const [hasJoined, setHasJoined] = useState(isJoined);
  // The user can also join or leave the cafe on the cafe's page. While that page is open, the store contains the cafe.
  const stateOnCafePage = useAppSelector(({ forum: { forumInfoData: openCafe } }) =>
    openCafe.id === cafeId ? openCafe.subscribe_state : undefined,
  );
  // The button shows the newest value: that of the list or that of the page, whichever has changed last.
  const [previous, setPrevious] = useState({ isJoined, stateOnCafePage });
  const hasListChanged = previous.isJoined !== isJoined;
  const hasPageChanged = previous.stateOnCafePage !== stateOnCafePage;
  if (hasListChanged || hasPageChanged) {
    setPrevious({ isJoined, stateOnCafePage });
    if (hasListChanged) setHasJoined(isJoined);
    else if (stateOnCafePage) setHasJoined(stateOnCafePage === BOOKMARK_STATUS.ON);
  }
  return [hasJoined, setHasJoined] as const;
}

function JoinButton({ isJoined, cafeId, from, fontColor, backgroundColor }: Props) {
  const isLoggedIn = useIsLoggedIn();
  const [hasJoined, setHasJoined] = useHasJoined(cafeId, isJoined);
  const notifyListOfJoin = use(JoinListenerContext);
  const { send: join } = useSending(async () => {
    notifyListOfJoin();
    // Show the new state at once. If the request fails, show the old one again.
    setHasJoined(true);
    try {
      await joinCafe(cafeId);
      updateMembershipInStore(cafeId, true);
      const isCafePageOpen = getStore().getState().forum.forumInfoData.id === cafeId;
      if (isCafePageOpen) refreshCafeLists();
      // The button is in a list. The order of its rows must not change.
      else updateCafeListsAfterJoin(cafeId);
      Toast.show('카페 가입이 완료 되었습니다.\n활동을 시작해 보세요!');
    } catch (failure) {
      setHasJoined(false);
      throw failure;
    }
  }, TRY_AGAIN);

  function handlePress(): void {
    if (isLoggedIn) join();
    else openLogin({ from: 'cafe' });
    if (from) logJoinClick(from);
  }

  return (
    <EventButton
      disabled={hasJoined}
      hitSlop={hitSlop10}
      style={[styles.button, !hasJoined && !!backgroundColor && { backgroundColor }]}
      onPress={handlePress}
    >
      <Typography.L12 isBold color={hasJoined ? Colors.base.grey400 : fontColor}>
        {hasJoined ? '가입완료' : '가입하기'}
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
