import { Alert, PermissionsAndroid, Platform } from 'react-native';

/** Android 13. From this version on, apps need no permission to add photos. */
const FIRST_VERSION_WITHOUT_PERMISSION = 33;

/** Asks for the permission to save photos where Android needs one. Returns true if the app may save them. */
export async function requestSavingPermission(): Promise<boolean> {
  if (Platform.OS !== 'android' || Platform.Version >= FIRST_VERSION_WITHOUT_PERMISSION) return true;
  try {
    const answer = await PermissionsAndroid.request(PermissionsAndroid.PERMISSIONS.WRITE_EXTERNAL_STORAGE, {
      title: 'Image Download Permission',
      message: 'Your permission is required to save images to your device',
      buttonNegative: 'Cancel',
      buttonPositive: 'OK',
    });
    if (answer === PermissionsAndroid.RESULTS.GRANTED) return true;
    showAlert('Grant Me Permission to save Image');
  } catch (failure) {
    showAlert(`Failed to save Image: ${(failure as Error).message}`);
  }
  return false;
}

const showAlert = (message: string) =>
  Alert.alert('Save remote Image', message, [{ text: 'OK' }], { cancelable: false });
