import { airbridgeEvent, type EventDescriptor } from '@/core/analytics/eventLog';
import { openLogin } from '@/core/navigation/navigation';
import type { LoginParams } from '@/core/navigation/routeParams';
import { Popup } from '@/ui/overlays/Popup';

import { LOGIN_RETURN_PAGES } from './loginReturnPages';

type LoginNotice = {
  description: string;
  params: LoginParams;
  /** Airbridge event of both buttons. */
  clickEvent?: string;
};

/** A page that needs a login asks first: signing in takes the user away from it. */
export function showLoginPopup({ description, params, clickEvent }: LoginNotice): void {
  const clicked = (action: string): EventDescriptor[] =>
    clickEvent ? [airbridgeEvent(clickEvent, { action })] : [];

  Popup.show({
    title: '로그인',
    description,
    leftButtonTitle: '확인',
    leftButtonClickEvents: clicked('확인'),
    rightButtonTitle: '로그인',
    rightButtonClickEvents: clicked('로그인'),
    rightButtonPressed: () => openLogin(params),
  });
}

export const showCashbackLoginPopup = (params?: LoginParams) =>
  showLoginPopup({
    description: '카브린 오토캐시백 신청은 로그인 후 가능합니다.',
    params: { routeName: LOGIN_RETURN_PAGES.autoCashback, ...params },
    clickEvent: 'auto_cashback_popup_click',
  });
