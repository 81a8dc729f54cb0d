import { codePush } from './codePush';
import { gallery } from './gallery';

/**
 * Call this when the root component is mounted. While a photo picker is open, Android may replace the app's activity,
 * which mounts the root component again. The picker then waits for the old activity, and would never open again. In
 * that case, this restarts the app's script.
 */
export function restartIfPickerIsStuck(): void {
  if (!gallery.isPicking()) return;
  codePush.allowRestart(); // Another part of the app may have forbidden restarts.
  codePush.restartApp();
}
