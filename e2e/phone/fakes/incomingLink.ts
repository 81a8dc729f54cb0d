import type { Device, Emit, LaunchCause } from './device';
import { isHandleAirbridgeDeeplinkOnly } from '../../../airbridge.json';

/** Airbridge hands every link to its own listener too, unless it is told to keep to those that it has made. */
function repeatLink(emit: Emit, url: string): void {
  if (!isHandleAirbridgeDeeplinkOnly) emit('airbridge.deeplink', url);
}

/** A link reaches the running app. */
export function deliverLink(emit: Emit, url: string): void {
  repeatLink(emit, url);
  emit('url', { url });
}

/** The link that the system gives as the one that has launched the app. */
export const launchLinkOf = ({ system }: Device, { link, campaignPush }: LaunchCause) =>
  // On Android Braze's notification opens its link as any other app would. On iOS it launches the app itself.
  link ?? (system === 'android' ? campaignPush : undefined);

/** What Airbridge tells at launch. A deferred link comes from its server, and so a little later. */
export function tellAirbridgeLinks(device: Device, cause: LaunchCause, emit: Emit): void {
  const link = launchLinkOf(device, cause);
  const { deferredLink } = cause;
  if (link) device.clock.after(0, () => repeatLink(emit, link));
  if (deferredLink) device.clock.after(800, () => emit('airbridge.deeplink', deferredLink));
}
