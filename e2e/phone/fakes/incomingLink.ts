import type { Device, Emit, LaunchCause } from './device';
import { isHandleAirbridgeDeeplinkOnly } from '../../../airbridge.json';

/**
 * Airbridge's SDK also reports every link that opens the app. With the setting in airbridge.json, it only reports links that
 * were created with Airbridge, so the app doesn't open the others twice.
 */
function reportLinkToAirbridge(emit: Emit, url: string): void {
  if (!isHandleAirbridgeDeeplinkOnly) emit('airbridge.deeplink', url);
}

/** Sends a link to the running app. */
export function deliverLink(emit: Emit, url: string): void {
  reportLinkToAirbridge(emit, url);
  emit('url', { url });
}

/** Returns the link that has launched the app, according to the system. */
export const getLaunchLink = ({ system }: Device, { link, campaignPush }: LaunchCause) =>
  // If the user taps a push of Braze, Android launches the app with the link of the push. iOS launches it without a link.
  link ?? (system === 'android' ? campaignPush : undefined);

/** Sends the links that Airbridge's SDK reports after a launch. A deferred link comes from its server, so it takes longer. */
export function reportAirbridgeLinks(device: Device, cause: LaunchCause, emit: Emit): void {
  const link = getLaunchLink(device, cause);
  const { deferredLink } = cause;
  if (link) device.clock.after(0, () => reportLinkToAirbridge(emit, link));
  if (deferredLink) device.clock.after(800, () => emit('airbridge.deeplink', deferredLink));
}
