import { codePush } from './codePush';
import { gallery } from './gallery';

/**
 * Call this when the root component is mounted. If a photo picker is still open then, this restarts the app's script.
 *
 * While the picker is open, Android may destroy the app's activity and create a new one, which mounts the root
 * component again. The script goes on. But the picker still waits for the result of the old activity, and would never
 * open again.
 */
export function restartIfPickerIsStuck(): void {
  if (!gallery.isPicking()) return;
  codePush.allowRestart(); // Another part of the app may have forbidden restarts.
  codePush.restartApp();
}
