import { getHost } from '@/core/config/environment';
import { isWeb } from '@/core/config/platformFlags';
import { afterSteps } from '@/core/navigation/browserHistory';
import { leaveWithoutConfirm } from '@/core/navigation/leaveGuard';
import { getOpenScreens, navigate, setOpenScreens, type OpenRoute } from '@/core/navigation/navigation';
import { openTab } from '@/core/navigation/openTab';
import * as routes from '@/core/navigation/routeNames';
import type { LoginParams, WebRouteParams } from '@/core/navigation/routeParams';
import { readLinkedPage } from '@/core/web/webAddress';
import { LOGIN_RETURN_PAGES, type LoginReturnPage } from '@/integrations/pages/loginReturnPages';
import { getSellMyCarParams } from '@/integrations/pages/sellMyCar';

import { getLoginParams, isSignInStack, listSignInScreens, splitStackAtLogin } from './signInStacks';

/**
 * Where a member goes whose login gate has named no route: to the home tab, or by way of it back to
 * the screen that opened the login landing.
 */
export type DefaultDestination = 'home' | 'screenBefore';

const getBehind = () => splitStackAtLogin().screensBelowLogin;

/**
 * The next screen takes the place of all sign-in screens, so that going back never leads to them. Without one the
 * screen behind them is in front again, or the home after a link.
 */
const leaveLogin = (next?: OpenRoute, behind = getBehind()) =>
  setOpenScreens(next ? [...behind, next] : behind);

/** Leaves the sign-in screens for the home tab. With a `from` the tab also goes back to its first screen. */
export function openHome(from?: string, then?: () => void): void {
  const params = from ? ({ screen: routes.RECOMMEND, params: { from } } as const) : undefined;
  const home = { screen: routes.TAB_RECOMMEND, ...(params && { params }) } as const;
  if (getBehind().some(({ name }) => name === routes.MAIN)) return openTab(home, then);
  leaveLogin({ name: routes.MAIN, params: home });
  then?.();
}

/** Whether the page has asked for the login itself. Then it waits behind, with what was typed into it. */
const isAsker = (page: string) =>
  readLinkedPage((getBehind().at(-1)?.params as WebRouteParams | undefined)?.url)?.address.startsWith(page);

type ReturnHandler = (gateParams: LoginParams, accessToken: string) => void;

const PAGE_HANDLERS: Record<LoginReturnPage, ReturnHandler> = {
  [LOGIN_RETURN_PAGES.floodCar]: (_, accessToken) => {
    const page = `${getHost()}/ads/flood-car-request`;
    if (isAsker(page)) return leaveLogin();
    leaveLogin(undefined, getBehind().slice(0, 1));
    navigate(routes.WEB, { title: '카브린 침수차 지원금', url: `${page}?isInApp=true&token=${accessToken}` });
  },
  [LOGIN_RETURN_PAGES.sellMyCar]: () => {
    const form = getSellMyCarParams();
    const isOpen = isAsker(form.url);
    leaveLogin();
    if (!isOpen) navigate(routes.WEB, form);
  },
  [LOGIN_RETURN_PAGES.autoCashback]: (gateParams) => {
    leaveLogin();
    navigate(routes.AUTO_CASHBACK_CONSULTING, gateParams);
  },
};

/** The values of `routeName` that mean more than "go on to this route". */
const RETURN_HANDLERS = new Map<string, ReturnHandler>([
  [routes.ESTIMATE_LIST, () => leaveLogin({ name: routes.USER, params: { screen: routes.ESTIMATE_LIST } })],
  ...Object.entries(PAGE_HANDLERS),
]);

/**
 * The screens that a login may open anew. A link can name any route, also one that tells of a purchase. `OPENER`, the own
 * keys of event pages and all other names lead back to the screen behind the login.
 */
const GATED_SCREENS: readonly string[] = [
  routes.BENEFIT,
  routes.BEST_SHOT_WRITE,
  routes.CAR_PLATE_FORM,
  routes.COMMUNITY_WRITE,
  routes.CONSULTING,
  routes.INTERESTED_CAR,
  routes.INVITE,
  routes.KAVRIN_RUN,
  routes.MY_ACTIVITY,
  routes.MY_CAR_PRICE,
  routes.MY_POINT,
  routes.NOTIFICATION_SETTINGS,
  routes.POINT_GUIDE,
  routes.POINT_STORE,
  routes.REWARD_VIEW_MORE,
  routes.SETTING,
];

/** The home lies beneath. */
const showAboveHome = (before: OpenRoute) =>
  setOpenScreens([...getOpenScreens().filter(({ key }) => key !== before.key), before]);

/** Leaves the sign-in screens for the place that the user was on the way to. */
export function navigateAfterLogin(landing: DefaultDestination, accessToken: string): void {
  const { screensBelowLogin: behind, signIn } = splitStackAtLogin();
  // The answer to a second press, or one that comes after the user has left, moves nobody.
  if (signIn.length === 0) return;
  // Nor does a member go on with a sign-up that waits beneath.
  const others = behind.filter((one) => !isSignInStack(one));
  if (others.length < behind.length) leaveWithoutConfirm(() => setOpenScreens([...others, ...signIn]));
  const gateParams = getLoginParams();
  const { routeName } = gateParams;
  if (routeName) {
    const handler = RETURN_HANDLERS.get(routeName);
    // A screen that still waits behind the login is not opened a second time: it alone has its parameters.
    const isNext = GATED_SCREENS.includes(routeName) && behind.at(-1)?.name !== routeName;
    if (handler) handler(gateParams, accessToken);
    else leaveLogin(isNext ? { name: routeName } : undefined);
  } else if (landing === 'home') openHome();
  else {
    const before = listSignInScreens().some(({ name }) => name === routes.LOGIN) && behind.at(-1);
    // A browser's tabs have the page before beneath them.
    if (isWeb && before && before.name === routes.MAIN) return leaveLogin();
    openHome('login_user', () => {
      // A browser takes the home into its history only if it was shown. Else the way back would leave the app.
      if (before) setTimeout(() => afterSteps(() => showAboveHome(before)), 10);
    });
  }
}
