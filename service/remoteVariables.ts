/*
 * Builds the settings object that the app reads at run time: switches, texts, point amounts and
 * picture addresses. The event cards and the next draw are worked out once from the event data,
 * when the module loads, so each request gets the same ones. Addresses are made anew in each call,
 * because their origin comes from the URL of the request.
 */
import type { RemoteVariables } from '@/integrations/device/remoteVariables';

import { getHostOrigin } from './addresses';
import data from './data/events.json';
import type { ServiceRequest } from './http';
import { version } from '../package.json';
import { imageUrl } from './pictures/urls';
import { getRuleAmount } from './points/ledger';

type EventPage = { path: string; headerTitle: string };

/**
 * Gives undefined both for an unknown key and for an event without a `web` page, so callers need
 * only one fallback.
 */
const findEventPage = (key: string): EventPage | undefined =>
  (data.events as { key: string; web?: EventPage }[]).find((event) => event.key === key)?.web;

/**
 * Status 0 is `announced` in points/draws.ts. The first such draw in the order of the data counts;
 * without one, the gift title is undefined.
 */
const nextDraw = data.draws.find((draw) => draw.status === 0);

/** The event cards of the home tab, by the key of their event. Each card says if it is shown and which page it opens. */
const eventCards = {
  enabled: data.homeSection.enabled,
  preview: { gift: nextDraw?.title },
  ...Object.fromEntries(
    data.homeSection.events.map(({ key, ...card }) => {
      const page = findEventPage(key);
      // Empty strings stand in for an event without a page, so both fields are strings in each
      // card.
      const pageLink = { url: page?.path ?? '', headerTitle: page?.headerTitle ?? '' };
      // `test` comes after the card's own fields and would replace one of the same name. Likewise,
      // an event with the key `enabled` or `preview` would replace that entry above, because the
      // cards are spread last.
      return [key, { ...card, test: { ...pageLink, image: '', title: '', eventType: '' } }];
    }),
  ),
};

/** The remote variables for the app. No variable may be missing, because the app replaces all of its variables. */
export function createRemoteVariables(request: Pick<ServiceRequest, 'url'>) {
  // Paths have no leading slash, because `imageUrl` puts one after the origin.
  const image = (path: string) => imageUrl(request, path);
  const variables = {
    app: { version },
    inAppMessage: { test: 'A' },
    invite: { landingImg: image('point/invite_landing_img_red.png') },
    invited: {
      submit: { enabled: true },
      gift_image: image('point/invite/gift_image.png'),
      benefit_image: image('point/invite/benefit_image.png'),
    },
    forum: { enabled: true },
    search: { landing: { test: 'A' }, audiEnabled: false },
    community: {
      detail: {
        hotArticle: { enabled: false, items: 3 },
        backToHotTab: { enabled: false },
        topicPopularArticle: { enabled: false },
      },
      infiniteScroll: { enabled: false },
      gate: { banner: { navigateTo: 'KavrinRun', enabled: false, name: 'chuseok' } },
    },
    home: {
      hotKey: { corpCarEnabled: false, sellMyCarEnabled: false },
      estimate: {
        web: {
          modal: {
            link: `${getHostOrigin(request, 's')}/estimate`,
            title: '견적 계산은 앱에서 쉽게 할 수 있어요',
            cta: '카브린 열기',
          },
        },
      },
      banner: { signUp: { image: image('banner/banner-join.png') } },
      benefit: eventCards,
    },
    myPage: {
      myCarPrice: { enabled: false },
      point: {
        inviteImg: image('point/invite-banner.jpg'),
        drawImg: '',
        invitePoint: 1000,
        signupPoint: getRuleAmount('signUp'),
        invite: { enabled: true },
        soldOut: { enabled: true, imageUrl: '' },
        earn: { assign: true, invite: true, write: false, roulette: true },
        enabled: false,
        notice: '구매한 상품은 다음 주 화요일에 보내 드려요.',
      },
      signIn: { sequence: false },
      socialLogin: { enabled: false },
    },
    point: {
      buyingConsideration: 100,
      firstWrite: 500,
      freeTopic: 100,
      hot: 500,
      ownerReview: 5000,
      productReview: 100,
      showroomReview: 100,
      testDriveReview: 100,
      tooltipImg: image('login/info_tooltip.png'),
    },
    consulting: {
      startTime: '10:00',
      endTime: '17:00',
      successPopupImageUri: image('ads/cashback_sell_my_car.png'),
    },
    policy: { privacyVersion: 'Ver 7.0' },
  };
  // `satisfies` makes a missing or wrongly typed variable a compile error, while callers keep the
  // more exact inferred type.
  return variables satisfies RemoteVariables;
}
