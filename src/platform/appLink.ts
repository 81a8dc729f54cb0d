import { Linking } from 'react-native';

import { decodeUriText, parseWebAddress } from '@/core/web/webAddress';

/** What the system may be asked to open: no code, and no file of the phone. */
const APP_ADDRESS = /^(?!(javascript|data|blob|file|content|about):)[a-z][a-z\d+.-]*:/i;

/** Android's own links name an app, and say what stands in for it where it is missing. */
function readIntent(link: string): string[] {
  const [, path, fields = ''] = /^intent:(.*)#Intent;(.*)$/i.exec(link) ?? [];
  if (path === undefined) return [link];
  const valueOf = (name: string) => {
    const field = fields.split(';').find((each) => each.startsWith(`${name}=`));
    return field && decodeUriText(field.slice(name.length + 1));
  };
  const [scheme, page, app] = ['scheme', 'S.browser_fallback_url', 'package'].map(valueOf);
  const addresses = [scheme && `${scheme}:${path}`, page ?? (app && `market://details?id=${app}`)];
  return addresses.filter((address) => address !== undefined);
}

/**
 * Opens a page's link to another app. Nobody is asked whether there is one: both systems deny those that the app has
 * not listed. `showPage` gets the web page that the link names for that case.
 */
export async function openAppLink(link: string, showPage: (address: string) => void): Promise<void> {
  for (const address of readIntent(link)) {
    const page = parseWebAddress(address);
    if (page) return showPage(page.href);
    const isOpen = APP_ADDRESS.test(address) && Linking.openURL(address);
    if (await Promise.resolve(isOpen).catch(() => false)) return;
  }
}
