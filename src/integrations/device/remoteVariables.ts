import { settings } from '@/core/config/settings';

const image = (path: string) => settings.imageHost + path;

/**
 * The defaults of the remote variables: switches, texts and pictures that the server can change without a new
 * release of the app. The app uses a default until the server has sent another value.
 */
export const DEFAULT_REMOTE_VARIABLES = {
  inAppMessage: { test: 'A' },
  invite: { landingImg: image('point/invite_landing_img_red.png') },
  invited: {
    submit: { enabled: false },
    gift_image: '',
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
          link: settings.appDownloadLinks.estimate,
          title: '견적 계산은 앱에서 쉽게 할 수 있어요',
          cta: '카브린 열기',
        },
      },
    },
    banner: { signUp: { image: image('banner/banner-join.png') } },
  },
  myPage: {
    myCarPrice: { enabled: false },
    point: {
      inviteImg: image('point/invite-banner.jpg'),
      drawImg: '',
      invitePoint: 1000,
      signupPoint: 1000,
      invite: { enabled: false },
      soldOut: { enabled: true, imageUrl: '' },
      earn: { assign: true, invite: false, write: false, roulette: true },
      enabled: false,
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

type Optional<Value> = Value extends object ? { [Key in keyof Value]?: Optional<Value[Key]> } : Value;

/**
 * Changes the look and the analytics names of an event's card. If a text is missing or empty, the card shows its own
 * text.
 */
export type EventCardVariables = {
  enabled?: boolean;
  click?: string;
  eventName?: string;
  abTest?: string;
  test?: { url?: string; headerTitle?: string; image?: string; title?: string; eventType?: string };
};

/** Variables without a default. */
type ServerOnlyVariables = {
  app?: { version?: string };
  home?: {
    benefit?: {
      enabled?: boolean;
      preview?: { gift?: string };
      [eventKey: string]: boolean | (EventCardVariables & { gift?: string }) | undefined;
    };
  };
  myPage?: { point?: { notice?: string } };
};

/**
 * The variables as the server has sent them. Any of them can be missing. `useRemoteVariables` fills in the defaults.
 */
export type RemoteVariables = Optional<typeof DEFAULT_REMOTE_VARIABLES> & ServerOnlyVariables;

export type CompleteVariables = typeof DEFAULT_REMOTE_VARIABLES & ServerOnlyVariables;
