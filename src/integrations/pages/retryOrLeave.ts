import { isConnected } from '@/platform/network';
import { Toast } from '@/ui/overlays/Toast';

/** Loads a page that found no network. The device is asked: it may not have told yet that the network is back. */
export async function retryOrLeave(load: () => void, leave: () => void): Promise<void> {
  if (await isConnected()) return load();
  Toast.show('네트워크 연결 불가');
  leave();
}
