import { getHost, getKavrinServiceHost, MOBILE_WEB_URL } from '@/core/config/environment';
import { isWeb } from '@/core/config/platformFlags';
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
export function decodeUriText(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

/** Plain, or in Base64. */
function unpackAddress(url: unknown): string {
  if (typeof url !== 'string') return '';
  if (url.includes('.')) return isWeb ? decodeUriText(url) : url;
  try {
    return atob(url);
  } catch {
    return '';
  }
}

/**
 * Whether the page is on one of the hosts that serve the service's pages, and where the service speaks https, came
 * over https. Only such a page learns of the member's session, may command the app and stands under a title of its
 * own. Other names of the service's domain hold what members have uploaded.
 */
export function isServicePage(address: string): boolean {
  const page = parseWebAddress(address);
  const { pro, dev } = MOBILE_WEB_URL;
  // The rules are shown as the production host has them in every environment.
  const own = [getHost(), settings.webHost.pro, `${settings.scheme}://${getKavrinServiceHost()}`, pro, dev]
    .map(parseWebAddress)
    .find((site) => site?.host === page?.host);
  if (!page || !own) return false;
  return page.protocol === 'https:' || (own.protocol === 'http:' && settings.scheme !== 'https');
}

/** The page that a link brings along, and whose it is; null when there is none. */
export function readLinkedPage(url: unknown): { address: string; isOwn: boolean } | null {
  const address = unpackAddress(url);
  const page = parseWebAddress(address);
  // "https://other.example@own.host" can be cut short to a page of others.
  return page && { address, isOwn: !page.username && !page.password && isServicePage(address) };
}

/** A page of others stands under its host's name, and never under the service's logo or a title from a link. */
export const isForeignPage = (address: string) =>
  parseWebAddress(address) !== null && !isServicePage(address);

/** Enough for a header, and never without the end: that is the part which belongs to somebody. */
const LONGEST_HOST = 24;

/** The host of a page, as a header names it. */
export function shortenHost(address: string): string {
  const host = parseWebAddress(address)?.host ?? '';
  return host.length > LONGEST_HOST ? `…${host.slice(-LONGEST_HOST)}` : host;
}
