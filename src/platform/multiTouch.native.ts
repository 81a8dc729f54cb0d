// @ts-expect-error This module has no types, because only React itself is meant to import it.
import { ReactNativeFeatureFlags } from 'react-native/react-private-interface';

// Use React Native's older event dispatching. With the new one, buttons ignore a tap while another finger is on the
// screen.
ReactNativeFeatureFlags.override({ enableNativeEventTargetEventDispatching: () => false });
