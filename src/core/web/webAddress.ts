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

const hostOf = (address: string) => parseWebAddress(address)?.host;

/** Whether the page is on one of the service's own web hosts. Only those learn of the member's session. */
export function isServicePage(address: string): boolean {
  const host = hostOf(address);
  if (!host) return false;
  const { pro, dev } = MOBILE_WEB_URL;
  return host === getKavrinServiceHost() || [getHost(), pro, dev].some((own) => hostOf(own) === host);
}

/** Whether messages from this origin are the service's: its web domain itself or a name under it. */
export function isServiceOrigin(origin: string): boolean {
  const name = parseWebAddress(origin)?.hostname;
  return name === settings.webDomain || Boolean(name?.endsWith(`.${settings.webDomain}`));
}
