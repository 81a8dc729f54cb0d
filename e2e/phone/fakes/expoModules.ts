import { randomUUID } from 'node:crypto';

import type { Device, NativeModules } from './device';
import { fetchModule } from './fetchModule';
import { photoModules } from './photoModules';
import { version } from '../../../package.json';

/** The base of Expo's native objects. None of the fakes has an event to send. */
class NativeObject {
  addListener() {
    return { remove: () => undefined };
  }
  removeListener() {}
  removeAllListeners() {}
  release() {}
}

/** Expo changes the prototypes of its classes, so no two may be the same. */
const nativeClass = () => class extends NativeObject {};

/** What the app finds as `globalThis.expo`, apart from the modules. */
export const expoGlobal = () => ({
  EventEmitter: nativeClass(),
  NativeModule: nativeClass(),
  SharedObject: nativeClass(),
  SharedRef: nativeClass(),
  uuidv4: randomUUID,
  getViewConfig: () => ({
    validAttributes: { source: true, contentFit: true, tintColor: true },
    directEventTypes: {},
  }),
});

export function expoModules(device: Device): NativeModules {
  const tracking = async () => ({ granted: device.permissions.tracking });
  return {
    ...photoModules(device),
    ExpoApplication: { nativeApplicationVersion: version },
    ExpoImage: { Image: nativeClass(), loadAsync: async () => ({ width: 400, height: 300 }) },
    ExpoTrackingTransparency: {
      getAdvertisingIdAsync: async () => (device.permissions.tracking ? 'advertising-id' : null),
      getPermissionsAsync: tracking,
      requestPermissionsAsync: tracking,
    },
    ExpoFetchModule: fetchModule(device, nativeClass),
  };
}
