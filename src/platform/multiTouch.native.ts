// @ts-expect-error This module has no types, because only React itself is meant to import it.
import { ReactNativeFeatureFlags } from 'react-native/react-private-interface';

// With React Native's new event dispatching, no button reacts to a tap while another finger rests on the screen. So
// this turns it off.
ReactNativeFeatureFlags.override({ enableNativeEventTargetEventDispatching: () => false });
