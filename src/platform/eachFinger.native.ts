// @ts-expect-error Without types, since only React is meant to use it.
import { ReactNativeFeatureFlags } from 'react-native/react-private-interface';

// With React Native's new way to hand out touches, no button answers while another finger rests on the screen.
ReactNativeFeatureFlags.override({ enableNativeEventTargetEventDispatching: () => false });
