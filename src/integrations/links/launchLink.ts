import { Linking, Platform } from 'react-native';

import { sendCustomAirbridgeEvent } from '@/core/analytics/attributionEvents';
import { getCurrentEnv } from '@/core/config/environment';
import { storage } from '@/core/state/storage';
import { getParamValueByName } from '@/core/utils';
import { acknowledgeOpening, PushNotificationManager } from '@/integrations/push/PushNotificationManager';
import { restartHelper } from '@/integrations/updates/restartHelper';
import { forcedCodePushSync } from '@/integrations/updates/sync';
import { braze } from '@/platform/braze';
import { callSdkForResult } from '@/platform/callSdkForResult';
import { codePush } from '@/platform/codePush';
import { facebook } from '@/platform/facebook';
import { Toast } from '@/ui/overlays/Toast';

import { APP_LINK, isLink, readDynamicLink } from './dynamicLink';

const SAVED_LINK = 'savedDeepLink';
const HAS_ASKED_FOR_DEFERRED_LINK = 'hasAskedForDeferredLink';
const FIRST_SCREEN = `${APP_LINK}splash`;
const RESTART_NOTICE = '앱을 최신 상태로 업데이트 하기 위해 재시작합니다. 잠시만 기다려주세요~';

/** The first screen waits for the launch link: a source without an answer by then has no link. */
const PATIENCE = 2000;
const ask = <Answer>(source: () => Promise<Answer>) => callSdkForResult(source, PATIENCE);

/** What launched the process has then been opened and counted, but its sources go on giving it. */
let isLaunchOver = codePush.hasRestarted();

/** The link that the app opens at launch. There always is one. */
export async function getInitialURL(): Promise<string> {
  const isRepeated = isLaunchOver;
  isLaunchOver = false;
  const savedLink = await ask(() => storage.getItem(SAVED_LINK));
  if (savedLink) {
    await ask(() => storage.removeItem(SAVED_LINK));
    restartHelper.disallowRestart();
    return savedLink;
  }
  const link = isRepeated ? null : await chooseOutsideLink();
  if (!link) {
    restartHelper.allowRestart();
    return FIRST_SCREEN;
  }
  // The screen opens meanwhile: a check that fails changes nothing.
  void checkUpdateForLink(link).catch(() => undefined);
  restartHelper.disallowRestart();
  return link;
}

async function chooseOutsideLink(): Promise<string | null> {
  const systemUrl = await ask(() => Linking.getInitialURL());
  const dynamicLink = readDynamicLink(systemUrl);
  const brazeUrl = await ask(() => braze.getInitialUrl());
  if (brazeUrl) sendCustomAirbridgeEvent('deeplink_check_appboy', { attributes: brazeUrl, action: brazeUrl });
  const deepLinkId = getParamValueByName('deep_link_id', systemUrl);

  if (brazeUrl) return brazeUrl;
  const pushLink = await takePushLink();
  if (pushLink) return pushLink;
  const campaignLink = dynamicLink?.url ?? (isLink(deepLinkId) ? deepLinkId : null);
  if (campaignLink) {
    sendCustomAirbridgeEvent('utm_test', { action: 'app', attributes: dynamicLink?.utmParameters });
    return campaignLink;
  }
  // On iOS the user is asked first, whether the app may track: see the start-up tracking.
  if (Platform.OS === 'android') void openDeferredLink().catch(() => undefined);
  return systemUrl ?? null;
}

/** What an advertisement promised before the installation. It takes its time, and opens above the first screen. */
async function openDeferredLink(): Promise<void> {
  if (await storage.getItem(HAS_ASKED_FOR_DEFERRED_LINK)) return;
  const link = await facebook.fetchDeferredAppLink();
  await storage.setItem(HAS_ASKED_FOR_DEFERRED_LINK, 'true');
  if (!link) return;
  restartHelper.disallowRestart();
  await Linking.openURL(link);
}

/** The push manager leaves the message that launched the app to this place, receipts included. */
async function takePushLink(): Promise<string | undefined> {
  const message = await ask(() => PushNotificationManager.getInitialPushNotification());
  acknowledgeOpening(message?.data);
  return message?.data?.deeplink;
}

/** An update that is waiting comes first: the app keeps the link, restarts and opens it then. */
async function checkUpdateForLink(link: string): Promise<void> {
  const environment = await getCurrentEnv();
  const release = await codePush.checkForUpdate(restartHelper.getDeploymentKey(environment));
  if (!release) return;
  await storage.setItem(SAVED_LINK, link);
  void forcedCodePushSync(environment);
  Toast.show(RESTART_NOTICE);
}
