import { device } from '@/platform/device';

/** Stands for a device that limits ad tracking or has no advertising id. */
export const ZERO_AD_ID = '0'.repeat(28);

/** Hands the device's advertising id to the callback, once. Ends and fails as the callback does. */
export async function getUserIdfa(callback: (information: { idfa: string }) => unknown): Promise<void> {
  const id = await device.getAdvertisingId().catch(() => null);
  await callback({ idfa: id || ZERO_AD_ID });
}
