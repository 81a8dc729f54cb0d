// @ts-expect-error This module has no types, because only React itself is meant to import it.
import { ReactNativeFeatureFlags } from 'react-native/react-private-interface';

// This switches back to React Native's older way of dispatching events. With the new way, no button reacts to a tap
// while another finger rests on the screen.
ReactNativeFeatureFlags.override({ enableNativeEventTargetEventDispatching: () => false });
