/**
 * Browsers ask for a permission themselves if they need one. This file is separate because an import of
 * `PermissionsAndroid` would add all of React Native to the script.
 */
export const requestSavingPermission = async () => true;
