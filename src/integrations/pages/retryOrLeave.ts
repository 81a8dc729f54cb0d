import { checkConnection } from '@/platform/network';
import { Toast } from '@/ui/overlays/Toast';

/**
 * For the retry button of a page that was opened offline. Loads the page if the device is online now, or else leaves
 * the screen. Checks the connection itself, because the app may not have noticed a change yet.
 */
export async function retryOrLeave(load: () => void, leave: () => void): Promise<void> {
  if (await checkConnection()) return load();
  Toast.show('네트워크 연결 불가');
  leave();
}
