/** Browsers ask for themselves. An import of `PermissionsAndroid` would bring all of React Native with it. */
export const isSavingAllowed = async () => true;
