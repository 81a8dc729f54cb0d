import { sendLogEvent } from '@/core/analytics/eventLog';
import { push } from '@/core/navigation/navigation';
import { openNamedRoute } from '@/core/navigation/openEditor';
import { WEB } from '@/core/navigation/routeNames';
import type { WebRouteParams } from '@/core/navigation/routeParams';
import { openExternalLink } from '@/integrations/pages/openOutside';
import { stringOrEmpty, type PageMessage, type TargetHandlers } from '@/integrations/pages/pageMessages';
import { Toast } from '@/ui/overlays/Toast';

type CommunityMessage = PageMessage & {
  /** The label of the shown tab. */
  topic?: string;
  dim?: boolean;
  navTo?: string;
  navParams?: object;
  webviewParams?: WebRouteParams;
};

/** What the front page can do to the screen that shows it. */
export type FrontPageScreen = {
  setTabLabel(label: string): void;
  setFrozen(isFrozen: boolean): void;
  /** Covers the page while it changes its content. */
  setBusy(isBusy: boolean): void;
  leave(): void;
  showInstallPopup(eventTitle: string): void;
  showLoginPopup(eventTitle: string): void;
};

export const CommunityPageBridge: TargetHandlers<CommunityMessage, FrontPageScreen> = {
  freeze: ({ dim }, screen) => screen.setFrozen(dim === true),
  loading: ({ topic }, screen) => {
    screen.setTabLabel(stringOrEmpty(topic));
    screen.setBusy(true);
  },
  loadingFinished: (_, screen) => screen.setBusy(false),

  navigate: ({ navTo, navParams }) => {
    if (navTo) openNamedRoute(navTo, { ...navParams });
  },
  back: (_, screen) => screen.leave(),
  webview: ({ webviewParams }) => push(WEB, { ...webviewParams }),
  openUrl: ({ outlinkUrl }) => openExternalLink(outlinkUrl),

  appInstall: ({ eventTitle }, screen) => screen.showInstallPopup(stringOrEmpty(eventTitle)),
  login: ({ eventTitle }, screen) => screen.showLoginPopup(stringOrEmpty(eventTitle)),
  toast: ({ message }) => {
    if (stringOrEmpty(message)) Toast.show(stringOrEmpty(message));
  },

  braze: ({ eventTitle, brazeData }) =>
    sendLogEvent({ braze: eventTitle }, { braze: { created: new Date().toISOString(), ...brazeData } }),
  airbridge: ({ eventTitle, eventData }) => sendLogEvent({ airbridge: eventTitle }, { airbridge: eventData }),
};
