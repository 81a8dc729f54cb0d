import { useEffect, useEffectEvent, useRef } from 'react';
import { ScrollView, StyleSheet, View, type ScrollViewInstance } from 'react-native';

import { logAction, logToAirbridgeAndBraze } from '@/core/analytics/logAction';
import { isYes } from '@/core/api/isYes';
import { settings } from '@/core/config/settings';
import { useHardwareBack } from '@/core/navigation/useHardwareBack';
import { useRouteParams, useScreenNavigation } from '@/core/navigation/useRouteParams';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { Colors } from '@/core/theme';
import { setScrollToTop } from '@/core/utils';
import { EventButton } from '@/ui/buttons/EventButton';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';
import type { BottomSheetHandle } from '@/ui/modals/BottomSheet';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';
import { CachedImage } from '@/ui/pictures/images';
import { useFittedImageSize } from '@/ui/pictures/imageSize';
import { PullToRefresh } from '@/ui/scroll/PullToRefresh';
import { onShare } from '@/ui/share/share';

import { useGetPoint } from '../pointQueries';
import {
  refetchStatusAndWinners,
  removeStatusAndWinners,
  useFetchMyRun,
  useFetchRunHistory,
} from './attendanceQueries';
import { RouletteInfo } from './RouletteInfo';
import { showStillSpinning } from './rouletteNotices';
import { getRoulettePictureSource } from './roulettePictureSource';
import { RouletteStage } from './RouletteStage';
import { RouletteWinners } from './RouletteWinners';
import { useReminderSwitch } from './useReminderSwitch';
import { useRoulettePlay } from './useRoulettePlay';
import { PointNoticeSheet } from '../wallet/PointNoticeImage';

const NOTICE = getRoulettePictureSource('new-notice.png');
/** The text in the picture `NOTICE`, for screen readers. */
const NOTICE_TEXT =
  '꼭 읽어 주세요. 매일 한 번은 무료로 룰렛을 돌릴 수 있어요. 무료 참여가 끝나면 한 번에 100P를 쓰고 더 돌릴 수 있어요. 10일마다 부스트 룰렛이 열리고 500P부터 50,000P까지 당첨돼요. 당첨된 포인트는 바로 지갑에 쌓여요. 부정한 방법으로 받은 포인트는 회수될 수 있어요. 이벤트는 미리 알린 뒤 바뀌거나 끝날 수 있어요.';

function shareRoulette(): void {
  void onShare({ url: settings.pointLinks.roulette });
  logAction('kavrin_run_share_click', '카브린런 공유하기');
}

/** The daily roulette, with the reminder, the attendance card, the balance and the latest winners below it. */
export default function KavrinRunScreen() {
  const { from } = useRouteParams<'KavrinRun'>();
  const navigation = useScreenNavigation<'KavrinRun'>();
  const isLoggedIn = useIsLoggedIn();
  const myRun = useFetchMyRun();
  const history = useFetchRunHistory();
  const page = useRef<ScrollViewInstance>(null);
  const { attendance } = myRun;
  const { refetchPoint } = useGetPoint();
  const isReminderOn = isYes(attendance?.push_agree);
  const { isSwitching, switchReminder } = useReminderSwitch(isReminderOn);
  const play = useRoulettePlay({
    scrollToTop: () => setScrollToTop(page),
    switchReminderOn: () => switchReminder('popup', true),
  });
  const { isLocked } = play;

  useLoadingOverlay(myRun.isLoading || history.isLoading);

  const logView = useEffectEvent(() =>
    logToAirbridgeAndBraze('view_kavrin_run', { action: '카브린런 화면', from }),
  );
  useEffect(() => {
    logView();
    return removeStatusAndWinners;
  }, []);

  // During a play, the user can't leave the screen, neither with the back key nor with a gesture.
  useHardwareBack(() => {
    if (isLocked) showStillSpinning();
    return isLocked;
  });
  useEffect(() => {
    navigation.setOptions({ gestureEnabled: isLocked ? false : undefined });
  }, [navigation, isLocked]);

  const mayRefresh = isLoggedIn && !isLocked;
  function refresh(): void {
    if (!mayRefresh) return;
    refetchStatusAndWinners();
    refetchPoint();
  }

  return (
    <View style={styles.screen}>
      <ScreenHeader
        title="카브린런 시동걸기"
        rightButtonShare
        handleRightClick={shareRoulette}
        isLeftDisabled={isLocked}
        handleDisabledLeftClick={showStillSpinning}
      />
      <ScrollView
        ref={page}
        scrollEnabled={!isLocked}
        refreshControl={<PullToRefresh enabled={mayRefresh} isRefreshing={false} onRefresh={refresh} />}
      >
        <RouletteStage attendance={attendance} play={play} />
        <RouletteInfo
          attendance={attendance}
          hasFailed={myRun.hasFailed}
          isSwitching={isSwitching}
          onPressReminder={() => switchReminder('landing', !isReminderOn)}
        />
        <RouletteWinners winners={history.data} />
        <RouletteRules />
      </ScrollView>
    </View>
  );
}

/** Shows the rules of the roulette as a picture. A transparent button covers the button in this picture. */
function RouletteRules() {
  const [width, height] = useFittedImageSize(NOTICE.uri);
  const sheet = useRef<BottomSheetHandle>(null);
  return (
    <View style={styles.notice}>
      <CachedImage accessibilityLabel={NOTICE_TEXT} source={NOTICE} style={{ width, height }} />
      <EventButton
        aria-label="포인트 안내 보기"
        style={styles.noticeButton}
        onPress={() => sheet.current?.open()}
      />
      <PointNoticeSheet ref={sheet} />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.base.white },
  notice: { minHeight: 90 },
  noticeButton: { position: 'absolute', left: 0, right: 0, bottom: 0, height: 90 },
});
