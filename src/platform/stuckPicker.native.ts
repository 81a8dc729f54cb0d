import { codePush } from './codePush';
import { gallery } from './gallery';

/**
 * Restarts the app's script if the photo picker doesn't open any more. While the picker is open, Android may destroy
 * the app's activity and create a new one. The script goes on, but the picker still waits for the old activity's
 * result. Call this when the root component is mounted: that happens once for each activity.
 */
export function restartIfPickerIsStuck(): void {
  if (!gallery.isPicking()) return;
  codePush.allowRestart();
  codePush.restartApp();
}
