// In browsers React Navigation uses only these parts of react-native-screens. The rest of the package is for phones.
export { default as Screen } from 'react-native-screens/lib/module/components/Screen.web';
export { default as ScreenContainer } from 'react-native-screens/lib/module/components/ScreenContainer.web';
export { screensEnabled } from 'react-native-screens/lib/module/core';
