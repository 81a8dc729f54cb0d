import { Linking, Platform } from 'react-native';

import { sendCustomAirbridgeEvent } from '@/core/analytics/attributionEvents';
import { getCurrentEnv } from '@/core/config/environment';
import { storage } from '@/core/state/storage';
import { getParamValueByName } from '@/core/utils';
import { reportOpenedPush, PushNotificationManager } from '@/integrations/push/PushNotificationManager';
import { restartHelper } from '@/integrations/updates/restartHelper';
import { forcedCodePushSync } from '@/integrations/updates/sync';
import { braze } from '@/platform/braze';
import { callSdkForResult } from '@/platform/callSdkForResult';
import { codePush } from '@/platform/codePush';
import { facebook } from '@/platform/facebook';
import { Toast } from '@/ui/overlays/Toast';

import { APP_LINK, isValidLink, readDynamicLink } from './dynamicLink';

const SAVED_LINK = 'savedDeepLink';
const HAS_ASKED_FOR_DEFERRED_LINK = 'hasAskedForDeferredLink';
const FIRST_SCREEN = `${APP_LINK}splash`;
const RESTART_NOTICE = '앱을 최신 상태로 업데이트 하기 위해 재시작합니다. 잠시만 기다려주세요~';

/**
 * Milliseconds. The app shows no screen until the operating system and some SDKs have said which link has launched it.
 * If one of them takes longer than this, the app continues without its answer.
 */
const SOURCE_TIMEOUT = 2000;
/** Returns null if `source` fails or takes too long. */
const callWithTimeout = <Answer>(source: () => Promise<Answer>) => callSdkForResult(source, SOURCE_TIMEOUT);

/**
 * True if only the app's script was restarted, usually by an update. The operating system then still returns the
 * link that has launched the app, although the app has already opened this link before the restart.
 */
let wasScriptRestarted = codePush.hasRestarted();

/**
 * Returns the link that the app opens at its start: the link that has launched it, or else that of the first screen.
 */
export async function getInitialURL(): Promise<string> {
  const isLaunchLinkOutdated = wasScriptRestarted;
  wasScriptRestarted = false;
  const savedLink = await callWithTimeout(() => storage.getItem(SAVED_LINK));
  if (savedLink) {
    // An update has just restarted the app. Before that, `checkUpdateForLink` has saved the link.
    await callWithTimeout(() => storage.removeItem(SAVED_LINK));
    restartHelper.disallowRestart();
    return savedLink;
  }

  const link = isLaunchLinkOutdated ? null : await findLaunchLink();
  if (!link) {
    restartHelper.allowRestart();
    return FIRST_SCREEN;
  }

  // Don't wait for this check. If it fails, the app runs without the update.
  void checkUpdateForLink(link).catch(() => undefined);
  restartHelper.disallowRestart();
  return link;
}

/** Returns the link that has launched the app. It may come from Braze, from a push or from the operating system. */
async function findLaunchLink(): Promise<string | null> {
  const systemUrl = await callWithTimeout(() => Linking.getInitialURL());

  const brazeUrl = await callWithTimeout(() => braze.getInitialUrl());
  if (brazeUrl) {
    sendCustomAirbridgeEvent('deeplink_check_appboy', { attributes: brazeUrl, action: brazeUrl });
    return brazeUrl;
  }

  const pushLink = await handleLaunchPush();
  if (pushLink) return pushLink;

  const dynamicLink = readDynamicLink(systemUrl);
  const deepLinkId = getParamValueByName('deep_link_id', systemUrl);
  const campaignLink = dynamicLink?.url ?? (isValidLink(deepLinkId) ? deepLinkId : null);
  if (campaignLink) {
    sendCustomAirbridgeEvent('utm_test', { action: 'app', attributes: dynamicLink?.utmParameters });
    return campaignLink;
  }

  // On iOS, `startupTracking` opens the advertised screen, because the user first has to consent to tracking.
  if (Platform.OS === 'android') void openAdvertisedScreenOnce().catch(() => undefined);
  return systemUrl ?? null;
}

/** At the first launch: if a Facebook advertisement has led to the installation, opens the advertised screen. */
async function openAdvertisedScreenOnce(): Promise<void> {
  if (await storage.getItem(HAS_ASKED_FOR_DEFERRED_LINK)) return;
  const link = await facebook.fetchDeferredAppLink();
  await storage.setItem(HAS_ASKED_FOR_DEFERRED_LINK, 'true');
  if (!link) return;
  restartHelper.disallowRestart();
  await Linking.openURL(link);
}

/** If the user has launched the app by tapping a push, reports that to the servers and returns the link of the push. */
async function handleLaunchPush(): Promise<string | undefined> {
  const message = await callWithTimeout(() => PushNotificationManager.getInitialPushNotification());
  reportOpenedPush(message?.data);
  return message?.data?.deeplink;
}

/** If there is an update, installs it at once. That restarts the app, so `getInitialURL` opens the link again. */
async function checkUpdateForLink(link: string): Promise<void> {
  const environment = await getCurrentEnv();
  const release = await codePush.checkForUpdate(restartHelper.getDeploymentKey(environment));
  if (!release) return;
  await storage.setItem(SAVED_LINK, link);
  void forcedCodePushSync(environment);
  Toast.show(RESTART_NOTICE);
}
