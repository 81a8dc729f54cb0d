/*
 * Shows the roulette's notices: a toast while the wheel is turning, and popups for a missing login
 * or too few points. The right button of each popup leads on, to the login or to the screen about
 * earning points.
 */
import { LOGIN_BUTTON_TEXT, LOGIN_REQUIRED_TEXT } from '@/accounts/MembersOnly';
import { airbridgeEvent } from '@/core/analytics/eventLog';
import { navigate, openLogin } from '@/core/navigation/navigation';
import { KAVRIN_RUN, POINT_GUIDE } from '@/core/navigation/routeNames';
import { Popup } from '@/ui/overlays/Popup';
import { Toast } from '@/ui/overlays/Toast';

/**
 * `playOutcome` shows this text when the server refuses a play with error code 113.
 */
export const CHECK_LOGIN = '로그인 여부를 확인해주세요.';

export const showStillSpinning = () => Toast.show('아직 룰렛이 진행중이에요~\n 잠시만 기다려주세요.');

export const showRouletteLoginPopup = () =>
  Popup.show({
    description: LOGIN_REQUIRED_TEXT,
    leftButtonTitle: '취소',
    rightButtonTitle: LOGIN_BUTTON_TEXT,
    rightButtonPressed: () => openLogin({ from: 'kavrin_run', routeName: KAVRIN_RUN }),
  });

/** Says that a play costs more points than the member has. A button opens the screen about earning points. */
export const showTooFewPointsPopup = ({ from, onClose }: { from?: string; onClose?: () => void }) =>
  Popup.show({
    title: '포인트 부족',
    description: '카브린런 시동걸기 이벤트 참여에 필요한 100 포인트가 부족합니다.',
    leftButtonTitle: '닫기',
    rightButtonTitle: '포인트 받기',
    rightButtonClickEvents: [airbridgeEvent('kavrin_run_more_point_click', { action: '포인트 받기' })],
    // Without `from`, the screen is opened with no params at all, not with an undefined field.
    rightButtonPressed: () => navigate(POINT_GUIDE, from ? { from } : undefined),
    callbackWithPopupClose: onClose,
  });
