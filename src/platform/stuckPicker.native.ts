import { codePush } from './codePush';
import { gallery } from './gallery';

/**
 * Call this when the root component is mounted. If a photo picker is open at that time, Android has restarted the app's
 * activity behind it. The picker would then never open again, so this restarts the app's script.
 */
export function restartIfPickerIsStuck(): void {
  if (!gallery.isPicking()) return;
  codePush.allowRestart(); // Another part of the app may have forbidden restarts.
  codePush.restartApp();
}
