import { airbridgeEvent, type EventDescriptor } from '@/core/analytics/eventLog';
import { openLogin } from '@/core/navigation/navigation';
import type { LoginParams } from '@/core/navigation/routeParams';
import { Popup } from '@/ui/overlays/Popup';

import { LOGIN_RETURN_PAGES } from './loginReturnPages';

type Options = {
  description: string;
  /** Parameters of the login, such as the route that opens afterwards. */
  params: LoginParams;
  /** Name of the Airbridge event that both buttons send. */
  clickEvent?: string;
};

/** Asks a guest in a popup whether to sign in. The login opens only after a press of the right button. */
export function showLoginPopup({ description, params, clickEvent }: Options): void {
  const getClickEvents = (action: string): EventDescriptor[] =>
    clickEvent ? [airbridgeEvent(clickEvent, { action })] : [];

  Popup.show({
    title: '로그인',
    description,
    leftButtonTitle: '확인',
    leftButtonClickEvents: getClickEvents('확인'),
    rightButtonTitle: '로그인',
    rightButtonClickEvents: getClickEvents('로그인'),
    rightButtonPressed: () => openLogin(params),
  });
}

export const showCashbackLoginPopup = (params?: LoginParams) =>
  showLoginPopup({
    description: '카브린 오토캐시백 신청은 로그인 후 가능합니다.',
    params: { routeName: LOGIN_RETURN_PAGES.autoCashback, ...params },
    clickEvent: 'auto_cashback_popup_click',
  });
