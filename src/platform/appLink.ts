import { Linking } from 'react-native';

import { decodeUriText, parseWebAddress } from '@/core/web/webAddress';

/** Matches the address of another app. Schemes that run code or open the phone's files are excluded. */
const APP_ADDRESS = /^(?!(javascript|data|blob|file|content|about):)[a-z][a-z\d+.-]*:/i;

/** Returns the addresses that can open a link to another app, the best address first. */
function listAddressesToTry(link: string): string[] {
  // Links for Android can look like "intent://pay#Intent;scheme=bank;package=kr.bank;end". This one opens "bank://pay".
  const intent = /^intent:(.*)#Intent;(.*)$/i.exec(link);
  if (!intent) return [link];
  const [, path = '', fields = ''] = intent;

  const readField = (name: string) => {
    const field = fields.split(';').find((each) => each.startsWith(`${name}=`));
    return field && decodeUriText(field.slice(name.length + 1));
  };

  const scheme = readField('scheme');
  const appAddress = scheme && `${scheme}:${path}`;
  // For phones without the app, the link may contain a web page. Otherwise open the app's page in the store.
  const appId = readField('package');
  const storeAddress = appId && `market://details?id=${appId}`;
  const fallbackAddress = readField('S.browser_fallback_url') ?? storeAddress;
  return [appAddress, fallbackAddress].filter((address) => address !== undefined);
}

/**
 * Opens another app for a link in a web page. If the app is not installed, the link may contain the address of a web
 * page instead. `showPage` is then called with this address.
 */
export async function openAppLink(link: string, showPage: (address: string) => void): Promise<void> {
  for (const address of listAddressesToTry(link)) {
    const page = parseWebAddress(address);
    if (page) return showPage(page.href);
    if (!APP_ADDRESS.test(address)) continue;
    try {
      // Don't ask `Linking.canOpenURL` first: it only knows the few apps that are declared in this app's build.
      const isOpened: unknown = await Linking.openURL(address);
      if (isOpened) return;
    } catch {
      // The app is not installed. Try the next address.
    }
  }
}
