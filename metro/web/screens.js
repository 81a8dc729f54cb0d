// The navigators use only these. The rest of the package is for phones.
export { default as Screen } from 'react-native-screens/lib/module/components/Screen.web';
export { default as ScreenContainer } from 'react-native-screens/lib/module/components/ScreenContainer.web';
export { screensEnabled } from 'react-native-screens/lib/module/core';
