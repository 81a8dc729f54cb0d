import { Linking } from 'react-native';

import { decodeUriText, parseWebAddress } from '@/core/web/webAddress';

/** Matches the address of another app. Schemes that run code or open the phone's files are excluded. */
const APP_ADDRESS = /^(?!(javascript|data|blob|file|content|about):)[a-z][a-z\d+.-]*:/i;

/**
 * Returns the addresses to try for a link, the best address first. For most links this is only the link itself.
 *
 * Links for Android can look like "intent://pay#Intent;scheme=bank;package=kr.bank;end". They contain the address that
 * opens the app ("bank://pay"), and often a web page for phones without the app. If the page is missing, the second
 * address is that of the app in the store.
 */
function listAddressesToTry(link: string): string[] {
  const intent = /^intent:(.*)#Intent;(.*)$/i.exec(link);
  if (!intent) return [link];
  const [, path = '', fields = ''] = intent;

  const readField = (name: string) => {
    const field = fields.split(';').find((each) => each.startsWith(`${name}=`));
    return field && decodeUriText(field.slice(name.length + 1));
  };

  const scheme = readField('scheme');
  const appAddress = scheme && `${scheme}:${path}`;
  const appId = readField('package');
  const storeAddress = appId && `market://details?id=${appId}`;
  const fallbackAddress = readField('S.browser_fallback_url') ?? storeAddress;
  return [appAddress, fallbackAddress].filter((address) => address !== undefined);
}

/**
 * Opens another app for a link in a web page. If the app is not installed, calls `showPage` with the web page that the
 * link contains for this case.
 */
export async function openAppLink(link: string, showPage: (address: string) => void): Promise<void> {
  for (const address of listAddressesToTry(link)) {
    const page = parseWebAddress(address);
    if (page) return showPage(page.href);
    if (!APP_ADDRESS.test(address)) continue;
    try {
      // Just try it. `Linking.canOpenURL` only knows the few apps that are declared in the build.
      const isOpened: unknown = await Linking.openURL(address);
      if (isOpened) return;
    } catch {
      // The app is not installed. Try the next address.
    }
  }
}
