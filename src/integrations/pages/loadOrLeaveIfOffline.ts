import { checkConnection } from '@/platform/network';
import { Toast } from '@/ui/overlays/Toast';

/**
 * For the retry button of a page that was opened offline. If the device is online now, this loads the page. Otherwise
 * it leaves the screen. It asks the system for the connection, because the app may not have noticed a change yet.
 */
export async function loadOrLeaveIfOffline(load: () => void, leave: () => void): Promise<void> {
  if (await checkConnection()) return load();
  Toast.show('네트워크 연결 불가');
  leave();
}
