import { getHost, getKavrinServiceHost, MOBILE_WEB_URL } from '@/core/config/environment';
import { isWeb } from '@/core/config/platformFlags';
import { settings } from '@/core/config/settings';

/** Returns the address as a `URL`. Null if it is invalid or begins with anything but "http:" or "https:". */
export function parseWebAddress(address: string): URL | null {
  try {
    const url = new URL(address);
    return url.protocol === 'https:' || url.protocol === 'http:' ? url : null;
  } catch {
    return null;
  }
}

/** Like `decodeURIComponent`, but returns the text unchanged if it isn't encoded, such as "50% 할인". */
export function decodeUriText(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

/** Decodes the address of a page that a link contains, as plain text or in Base64. */
function decodePageAddress(url: unknown): string {
  if (typeof url !== 'string') return '';
  const isPlainText = url.includes('.'); // Base64 has no dots.
  if (isPlainText) return isWeb ? decodeUriText(url) : url;
  try {
    return atob(url);
  } catch {
    return '';
  }
}

/**
 * True if the page belongs to the service. Only such pages get the member's session, and may send commands to the
 * app.
 */
export function isServicePage(address: string): boolean {
  const page = parseWebAddress(address);
  if (!page) return false;
  const { pro, dev } = MOBILE_WEB_URL;
  // These are the only trusted hosts. Other hosts of the same domain contain uploads of members. The production host is
  // trusted in the development environment, too, because the community's rules are only there.
  const sites = [getHost(), settings.webHost.pro, `${settings.scheme}://${getKavrinServiceHost()}`, pro, dev];
  const matchingSite = sites.map(parseWebAddress).find((site) => site?.host === page.host);
  if (!matchingSite) return false;
  const isHttpAllowed = matchingSite.protocol === 'http:' && settings.scheme !== 'https';
  return page.protocol === 'https:' || isHttpAllowed;
}

/**
 * Reads the address of a page from a link. `isOwn` is true if the page belongs to the service. Null if it is
 * invalid.
 */
export function parseLinkedPageAddress(url: unknown): { address: string; isOwn: boolean } | null {
  const address = decodePageAddress(url);
  const page = parseWebAddress(address);
  if (!page) return null;
  // In "https://other.example@our.host", the part before the "@" is a user name. Some programs could take it for the
  // host. So an address with a user name never counts as the service's own.
  const hasUserName = Boolean(page.username || page.password);
  return { address, isOwn: !hasUserName && isServicePage(address) };
}

/** True for a page of another website. The header then shows the page's host instead of the service's logo. */
export const isForeignPage = (address: string) =>
  parseWebAddress(address) !== null && !isServicePage(address);

/** The number of characters that fit into a header. */
const MAX_HOST_LENGTH = 24;

/** Returns the host of a page for a header. If the host is too long, its end is shown, which says whose page it is. */
export function getShortHost(address: string): string {
  const host = parseWebAddress(address)?.host ?? '';
  return host.length > MAX_HOST_LENGTH ? `…${host.slice(-MAX_HOST_LENGTH)}` : host;
}
