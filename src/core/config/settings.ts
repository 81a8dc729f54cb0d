import { isWeb } from './platformFlags';
import sampleKeys from './sampleKeys.json';

/**
 * The addresses and keys that are built into the app. To change one for a build, set the environment variable beside
 * it. The defaults are for development, where the stand-in service plays the part of all servers.
 */
const domain = process.env.EXPO_PUBLIC_SERVICE_DOMAIN ?? `kavrin.localhost:${getStandInPort()}`;
/** By default, only "localhost" and domains with a port use http. `app.config.ts` has the same rule. */
const scheme =
  process.env.EXPO_PUBLIC_SERVICE_SCHEME ?? (/(^|\.)localhost$|:\d+$/.test(domain) ? 'http' : 'https');

/** Returns the port of the stand-in service. */
function getStandInPort(): string {
  // In a browser, the page itself comes from the stand-in service. So the page's address has the right port.
  return (isWeb && globalThis.location?.port) || '8080';
}

/** The address of one of the service's hosts: `at('api')` is "https://api.example.com". */
const at = (name: string) => `${scheme}://${name}.${domain}`;

export const settings = {
  scheme,
  /** Links to this host open a screen of the app. */
  webDomain: process.env.EXPO_PUBLIC_WEB_DOMAIN ?? domain.replace(/:\d+$/, ''),

  mainServer: {
    pro: process.env.EXPO_PUBLIC_MAIN_SERVER ?? `${at('api')}/`,
    dev: process.env.EXPO_PUBLIC_MAIN_SERVER_DEV ?? `${at('dev-api')}/`,
  },
  newServer: {
    pro: process.env.EXPO_PUBLIC_NEW_SERVER ?? `${at('api2')}/`,
    dev: process.env.EXPO_PUBLIC_NEW_SERVER_DEV ?? `${at('dev-api2')}/`,
  },
  deviceServer: {
    pro: process.env.EXPO_PUBLIC_DEVICE_SERVER ?? `${at('device')}/`,
    dev: process.env.EXPO_PUBLIC_DEVICE_SERVER_DEV ?? `${at('dev-device')}/`,
  },
  autocompleteServer: process.env.EXPO_PUBLIC_AUTOCOMPLETE_SERVER ?? at('autocomplete'),
  consultationServer: {
    pro: process.env.EXPO_PUBLIC_CONSULTATION_SERVER ?? at('consultation'),
    dev: process.env.EXPO_PUBLIC_CONSULTATION_SERVER_DEV ?? at('dev-consultation'),
  },
  calculatorServer: process.env.EXPO_PUBLIC_CALCULATOR_SERVER ?? `${at('calculator')}/V7`,
  serverlessEndpoint: process.env.EXPO_PUBLIC_SERVERLESS_ENDPOINT ?? `${at('lambda')}/V6_API`,

  webHost: {
    pro: process.env.EXPO_PUBLIC_WEB_HOST ?? at('www'),
    dev: process.env.EXPO_PUBLIC_WEB_HOST_DEV ?? at('dev-www'),
  },
  mobileWeb: {
    pro: process.env.EXPO_PUBLIC_MOBILE_WEB ?? at('m'),
    dev: process.env.EXPO_PUBLIC_MOBILE_WEB_DEV ?? at('dev-m'),
  },
  serviceHost: process.env.EXPO_PUBLIC_SERVICE_HOST ?? `service.${domain}`,
  imageHost: process.env.EXPO_PUBLIC_IMAGE_HOST ?? `${at('image')}/`,

  /** The ID of the member who may post notices. */
  noticeAdministratorId: Number(process.env.EXPO_PUBLIC_NOTICE_ADMINISTRATOR_ID ?? 21),
  /** The ID of the member who answers questions about cars in stock. */
  stockInquiryAnswererId: Number(process.env.EXPO_PUBLIC_STOCK_INQUIRY_ANSWERER_ID ?? 23),

  /** Pages of the insurance partner. The names say where in the app their links are. */
  insuranceLinks: {
    comparison: process.env.EXPO_PUBLIC_INSURANCE_COMPARISON_LINK ?? `${at('www')}/insurance/comparison`,
    carTag: process.env.EXPO_PUBLIC_INSURANCE_CAR_TAG_LINK ?? `${at('www')}/insurance/car-tag`,
    post: process.env.EXPO_PUBLIC_INSURANCE_POST_LINK ?? `${at('www')}/insurance/post`,
  },
  /** The insurance partner's pages with quotes, by the way in which the user pays for the car. */
  insuranceQuoteLinks: {
    installment:
      process.env.EXPO_PUBLIC_INSURANCE_INSTALLMENT_LINK ?? `${at('www')}/insurance/estimate?for=installment`,
    lease: process.env.EXPO_PUBLIC_INSURANCE_LEASE_LINK ?? `${at('www')}/insurance/estimate?for=lease`,
    cash: process.env.EXPO_PUBLIC_INSURANCE_CASH_LINK ?? `${at('www')}/insurance/estimate?for=cash`,
  },
  /** A card company's page about paying for a car in instalments. */
  cardInstallmentLink:
    process.env.EXPO_PUBLIC_CARD_INSTALLMENT_LINK ??
    `${at('www')}/ads/card-installment?utm_source=kavrin&utm_campaign=estimate`,
  myCarPrice: {
    /** Shown until the car's own picture is known. */
    dummyPicture: process.env.EXPO_PUBLIC_DUMMY_CAR_PICTURE ?? `${at('image')}/dummyCar.png`,
    /** The first picture that a car's card loads. */
    firstPicture: process.env.EXPO_PUBLIC_FIRST_CAR_PICTURE ?? `${at('image')}/cars/sedan/c7c7c7/side.png`,
    /**
     * The page of a finance company about loans secured by a car, and the code by which that company recognises this
     * service.
     */
    loanPage: process.env.EXPO_PUBLIC_CAR_LOAN_PAGE ?? `${at('www')}/ads/car-loan`,
    loanPartnerCode: process.env.EXPO_PUBLIC_CAR_LOAN_PARTNER_CODE ?? 'KAVRIN01',
  },
  youtube: {
    site: process.env.EXPO_PUBLIC_YOUTUBE_SITE ?? 'youtube.com',
    shortLinkSite: process.env.EXPO_PUBLIC_YOUTUBE_SHORT_LINK_SITE ?? 'youtu.be',
    thumbnails: process.env.EXPO_PUBLIC_YOUTUBE_THUMBNAILS ?? 'https://img.youtube.com/',
  },

  /** The hosts of links that open the app. */
  linkHost: process.env.EXPO_PUBLIC_LINK_HOST ?? `link.${domain}`,
  shortLinkHost: process.env.EXPO_PUBLIC_SHORT_LINK_HOST ?? `s.${domain}`,
  attributionHost: process.env.EXPO_PUBLIC_ATTRIBUTION_HOST ?? `ab.${domain}`,
  /** The script that sets up `window.airbridge` in a browser. */
  attributionTracker: process.env.EXPO_PUBLIC_ATTRIBUTION_TRACKER ?? `${at('ab')}/tracker.js`,
  /** Short links to the app's page in the store. The names say where the user has tapped. */
  appDownloadLinks: {
    update: process.env.EXPO_PUBLIC_APP_DOWNLOAD_LINK_UPDATE ?? `${at('s')}/app-update`,
    banner: process.env.EXPO_PUBLIC_APP_DOWNLOAD_LINK_BANNER ?? `${at('s')}/app-banner`,
    sheet: process.env.EXPO_PUBLIC_APP_DOWNLOAD_LINK_SHEET ?? `${at('s')}/app-sheet`,
    post: process.env.EXPO_PUBLIC_APP_DOWNLOAD_LINK_POST ?? `${at('s')}/app-post`,
    estimate: process.env.EXPO_PUBLIC_APP_DOWNLOAD_LINK_ESTIMATE ?? `${at('s')}/estimate`,
  },

  /** Short links to the app (or to the store if it is not installed), to a prize draw, and to the roulette. */
  pointLinks: {
    app: process.env.EXPO_PUBLIC_OPEN_APP_LINK ?? `${at('s')}/app`,
    draw: process.env.EXPO_PUBLIC_DRAW_SHARE_LINK ?? `${at('s')}/draw`,
    roulette: process.env.EXPO_PUBLIC_ROULETTE_SHARE_LINK ?? `${at('s')}/kavrin-run`,
  },

  /** The app's IDs in the stores. */
  store: {
    androidPackage: process.env.EXPO_PUBLIC_ANDROID_PACKAGE ?? sampleKeys.androidPackage,
    iosBundleId: process.env.EXPO_PUBLIC_IOS_BUNDLE_ID ?? sampleKeys.iosBundleId,
    appStoreId: process.env.EXPO_PUBLIC_APP_STORE_ID ?? '1000000001',
  },
  /** The keys for updates over the air. */
  updateDeployments: {
    android: {
      production: process.env.EXPO_PUBLIC_UPDATE_KEY_ANDROID ?? sampleKeys.androidUpdateKey,
      staging: process.env.EXPO_PUBLIC_UPDATE_KEY_ANDROID_DEV ?? 'kavrin-android-staging-0123456789abcd',
    },
    ios: {
      production: process.env.EXPO_PUBLIC_UPDATE_KEY_IOS ?? sampleKeys.iosUpdateKey,
      staging: process.env.EXPO_PUBLIC_UPDATE_KEY_IOS_DEV ?? 'kavrin-ios-staging-0123456789abcdefgh',
    },
  },

  /** Short links on the website that lead to the app's page in the store. The names say where they are. */
  installLinks: {
    benefitBanner: process.env.EXPO_PUBLIC_INSTALL_LINK_BANNER ?? `${at('s')}/install-banner`,
    benefitHeader: process.env.EXPO_PUBLIC_INSTALL_LINK_HEADER ?? `${at('s')}/install-header`,
    community: process.env.EXPO_PUBLIC_INSTALL_LINK_COMMUNITY ?? `${at('s')}/install-banner`,
  },
  storeHost: process.env.EXPO_PUBLIC_STORE_HOST ?? 'play.google.com',
  /** The customer chat in the Kakao messenger: its web page, and a link that opens it in the installed messenger. */
  kakaoChannel: {
    page: process.env.EXPO_PUBLIC_KAKAO_CHANNEL_PAGE ?? 'https://pf.kakao.com/_kavrin/chat',
    appLink: process.env.EXPO_PUBLIC_KAKAO_CHANNEL_LINK ?? 'kakaoplus://plusfriend/talk/chat/_kavrin',
  },

  /** The app's IDs for the sign-in with Kakao and Apple. */
  kakaoAppKey: process.env.EXPO_PUBLIC_KAKAO_APP_KEY ?? sampleKeys.kakaoAppKey,
  appleClientId: process.env.EXPO_PUBLIC_APPLE_CLIENT_ID ?? 'KAVRIN',

  /** The address for crash reports. It contains the public key, the host and the number of the project. */
  errorReporterDsn:
    process.env.EXPO_PUBLIC_ERROR_REPORTER_DSN ??
    `${scheme}://0123456789abcdef0123456789abcdef@errors.${domain}/8`,
  /** The keys for Braze, which sends messages to users. Its SDK is off if there is no key. */
  braze: {
    androidKey: process.env.EXPO_PUBLIC_BRAZE_KEY_ANDROID ?? '',
    iosKey: process.env.EXPO_PUBLIC_BRAZE_KEY_IOS ?? '',
    endpoint: process.env.EXPO_PUBLIC_BRAZE_ENDPOINT ?? '',
  },
  adNetwork: {
    host: process.env.EXPO_PUBLIC_AD_NETWORK_HOST ?? at('ads'),
    packageId: process.env.EXPO_PUBLIC_AD_NETWORK_PACKAGE ?? 'kr.kavrin.app',
    publisherKey: process.env.EXPO_PUBLIC_AD_NETWORK_KEY ?? 'kavrin_standinkey',
    encodedPublisherKey:
      process.env.EXPO_PUBLIC_AD_NETWORK_ENCODED_KEY ?? '0123456789abcdef0123456789abcdef01234567',
    timestamp: process.env.EXPO_PUBLIC_AD_NETWORK_TIMESTAMP ?? '1577836800',
  },
} as const;
