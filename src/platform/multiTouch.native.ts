// @ts-expect-error This module has no types, because only React itself is meant to import it.
import { ReactNativeFeatureFlags } from 'react-native/react-private-interface';

// React Native has a new way to dispatch events. With it, no button reacts to a tap while another finger rests on the
// screen. So this switches back to the old one.
ReactNativeFeatureFlags.override({ enableNativeEventTargetEventDispatching: () => false });
