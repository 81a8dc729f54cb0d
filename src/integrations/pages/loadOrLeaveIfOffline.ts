import { checkConnection } from '@/platform/network';
import { Toast } from '@/ui/overlays/Toast';

/** Call this when the user retries to open a page. Calls `load` if the device is online, and otherwise `leave`. */
export async function loadOrLeaveIfOffline(load: () => void, leave: () => void): Promise<void> {
  // Ask the system, because the app may not have noticed yet that the device is online again.
  if (await checkConnection()) return load();
  Toast.show('네트워크 연결 불가');
  leave();
}
