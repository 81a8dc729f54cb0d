import { randomUUID } from 'node:crypto';

import type { Device, NativeModules } from './device';
import { createFetchModule } from './fetchModule';
import { createPhotoModules } from './photoModules';
import { version } from '../../../package.json';

/** The base class of Expo's native objects. The fakes send no events, so its listeners do nothing. */
class NativeObject {
  addListener() {
    return { remove: () => undefined };
  }
  removeListener() {}
  removeAllListeners() {}
  release() {}
}

/** Creates a new class each time. Expo changes the prototypes of its native classes, so they must not share one. */
const nativeClass = () => class extends NativeObject {};

/** Returns the object `globalThis.expo` for the app, but without its modules. */
export const createExpoGlobal = () => ({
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

export function createExpoModules(device: Device): NativeModules {
  const tracking = async () => ({ granted: device.permissions.tracking });
  return {
    ...createPhotoModules(device),
    ExpoApplication: { nativeApplicationVersion: version },
    ExpoImage: { Image: nativeClass(), loadAsync: async () => ({ width: 400, height: 300 }) },
    ExpoTrackingTransparency: {
      getAdvertisingIdAsync: async () => (device.permissions.tracking ? 'advertising-id' : null),
      getPermissionsAsync: tracking,
      requestPermissionsAsync: tracking,
    },
    ExpoFetchModule: createFetchModule(device, nativeClass),
  };
}
