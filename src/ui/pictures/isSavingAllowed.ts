/*
 * Decides whether a picture may be written to the device, and shows an alert when the user refuses
 * or the request itself fails.
 */
import { Alert, PermissionsAndroid, Platform } from 'react-native';

/** From Android 13 on apps add photos without a permission, and asking for it is always refused. */
const FREE_SINCE = 33;

export async function isSavingAllowed(): Promise<boolean> {
  // The system is tested first because `Platform.Version` is a number only on Android.
  if (Platform.OS !== 'android' || Platform.Version >= FREE_SINCE) return true;
  try {
    const answer = await PermissionsAndroid.request(PermissionsAndroid.PERMISSIONS.WRITE_EXTERNAL_STORAGE, {
      title: 'Image Download Permission',
      message: 'Your permission is required to save images to your device',
      buttonNegative: 'Cancel',
      buttonPositive: 'OK',
    });
    if (answer === PermissionsAndroid.RESULTS.GRANTED) return true;
    tell('Grant Me Permission to save Image');
  } catch (failure) {
    tell(`Failed to save Image: ${(failure as Error).message}`);
  }
  // A refusal and a rejected request both end here, after their alert.
  return false;
}

const tell = (message: string) =>
  Alert.alert('Save remote Image', message, [{ text: 'OK' }], { cancelable: false });
