import type { Device, NativeModule } from './device';

/**
 * The native module behind Expo's `fetch`. Only the SDK for updates over the air uses it. The stand-in service has no such
 * updates, so this module answers itself, with the update in `device.update`.
 */
export function createFetchModule(device: Device, nativeClass: () => new () => object): NativeModule {
  class NativeResponse extends nativeClass() {
    status = 0;
    _rawHeaders = [];
    content = '';
    async text() {
      return this.content;
    }
  }

  class NativeRequest extends nativeClass() {
    constructor(private readonly response: NativeResponse) {
      super();
    }
    async start(url: string) {
      if (!device.update || !device.isOnline) throw new Error('The host cannot be reached.');
      const { label, isMandatory } = device.update;
      const isCheck = url.includes('/update_check');
      const release = { label, is_mandatory: isMandatory, package_hash: label, target_binary_range: '1.0.0' };
      this.response.status = 200;
      this.response.content = isCheck
        ? JSON.stringify({
            update_info: { ...release, is_available: true, download_url: 'https://updates/' },
          })
        : '{}';
    }
    cancel() {}
  }

  return { NativeResponse, NativeRequest };
}
