import { codePush } from './codePush';
import { gallery } from './gallery';

/**
 * Android can destroy the app's activity behind the photo picker. The script goes on below the next activity, but
 * the picker still waits for the user of the first, and opens for nobody else until another script runs.
 */
export function reviveGallery(): void {
  if (!gallery.isPicking()) return;
  codePush.allowRestart();
  codePush.restartApp();
}
