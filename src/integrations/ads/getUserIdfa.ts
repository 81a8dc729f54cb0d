import { device } from '@/platform/device';

/** Used in place of the advertising ID if the device has none, or if the user doesn't allow tracking. */
export const ZERO_AD_ID = '0'.repeat(28);

/** Calls `callback` with the advertising ID of the device, and waits until the callback has finished. */
export async function getUserIdfa(callback: (information: { idfa: string }) => unknown): Promise<void> {
  const id = await device.getAdvertisingId().catch(() => null);
  await callback({ idfa: id || ZERO_AD_ID });
}
