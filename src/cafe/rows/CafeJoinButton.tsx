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

/** The analytics event of a tap on the button. It depends on the list or page that contains the button. */
const CLICK_EVENTS = {
  cafe_srch: { name: 'cafe_srch_join_click', screen: 'cafe_srch' },
  popular_cafe: { name: 'popular_cafe_join_click', screen: 'cafe' },
  cafe_detail: { name: 'cafe_detail_join_click', screen: 'cafe' },
};

/** A list can provide a function here. It is called when the user joins a cafe with a button in that list. */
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

/** Logs a tap on the button. `from` says where the button is. */
function logJoinClick(from: JoinSource): void {
  const { name, screen } = CLICK_EVENTS[from];
  const action = '카페 가입하기 클릭';
  sendLogEvent(
    { airbridge: name, braze: 'cafe_join_click' },
    { airbridge: { action, screen }, braze: { action } },
  );
}

/**
 * The button with which the user joins a cafe. When the order of a list changes, the same row may show another cafe.
 * With the ID as the React key, each cafe has a button of its own, with its own state.
 */
export const CafeJoinButton = (props: Props) => <JoinButton key={props.cafeId} {...props} />;

function JoinButton({ isJoined, cafeId, from, fontColor, backgroundColor }: Props) {
  const isLoggedIn = useIsLoggedIn();
  const [isShownJoined, setIsShownJoined] = useState(isJoined);
  // The user may join the cafe with this button, and then leave it on the cafe's page. `isJoined` comes from the list,
  // and is false all the time. So the button must also follow the state on the cafe's page.
  const stateOnPage = useAppSelector(({ forum: { forumInfoData: openCafe } }) =>
    openCafe.id === cafeId ? openCafe.subscribe_state : undefined,
  );
  const [previous, setPrevious] = useState({ isJoined, stateOnPage });
  const hasListChanged = previous.isJoined !== isJoined;
  const hasPageChanged = previous.stateOnPage !== stateOnPage;
  if (hasListChanged || hasPageChanged) {
    setPrevious({ isJoined, stateOnPage });
    if (hasListChanged) setIsShownJoined(isJoined);
    else if (stateOnPage) setIsShownJoined(stateOnPage === BOOKMARK_STATUS.ON);
  }

  const notifyList = use(JoinListenerContext);
  const { send: join } = useSending(async () => {
    notifyList();
    setIsShownJoined(true);
    try {
      await joinCafe(cafeId);
      updateMembershipInStore(cafeId, true);
      const isOnCafePage = getStore().getState().forum.forumInfoData.id === cafeId;
      if (isOnCafePage) refreshCafeLists();
      else updateCafeListsAfterJoin(cafeId);
      Toast.show('카페 가입이 완료 되었습니다.\n활동을 시작해 보세요!');
    } catch (failure) {
      setIsShownJoined(false);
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
      disabled={isShownJoined}
      hitSlop={hitSlop10}
      style={[styles.button, !isShownJoined && !!backgroundColor && { backgroundColor }]}
      onPress={handlePress}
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
