import { getHost, getKavrinServiceHost, MOBILE_WEB_URL } from '@/core/config/environment';
import { settings } from '@/core/config/settings';

/** The parts of an address that a web page can have; null for any other scheme and for what is no address. */
export function parseWebAddress(address: string): URL | null {
  try {
    const url = new URL(address);
    return url.protocol === 'https:' || url.protocol === 'http:' ? url : null;
  } catch {
    return null;
  }
}

/** The text decoded, or as it stands where a per cent sign is just that, as in "50% 할인". */
export function decodeText(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

/**
 * Whether the page is on one of the service's own web hosts. Only those learn of the member's session,
 * and where the service speaks https, only over https.
 */
export function isServicePage(address: string): boolean {
  const page = parseWebAddress(address);
  const { pro, dev } = MOBILE_WEB_URL;
  const own = [getHost(), `${settings.scheme}://${getKavrinServiceHost()}`, pro, dev]
    .map(parseWebAddress)
    .find((site) => site?.host === page?.host);
  if (!page || !own) return false;
  return page.protocol === 'https:' || (own.protocol === 'http:' && settings.scheme !== 'https');
}

/** Whether messages from this origin are the service's: its web domain itself or a name under it. */
export function isServiceOrigin(origin: string): boolean {
  const name = parseWebAddress(origin)?.hostname;
  return name === settings.webDomain || Boolean(name?.endsWith(`.${settings.webDomain}`));
}
