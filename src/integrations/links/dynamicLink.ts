import { settings } from '@/core/config/settings';
import { getParamValueByName } from '@/core/utils';
import { appManifest } from '@/integrations/updates/appManifest';

/** Links to the app's screens begin with this. */
export const APP_LINK = `${appManifest.scheme}://`;

type DynamicLink = {
  /** The link to open. */
  url: string;
  /** These parameters describe the advertising campaign to which the link belongs. */
  utmParameters: Record<string, string>;
};

const UTM_NAMES = ['utm_source', 'utm_medium', 'utm_campaign', 'utm_term', 'utm_content'];

/** True if the text is a link that can be decoded. A link from another app may be incomplete or encoded wrongly. */
export function isValidLink(text: string | null | undefined): text is string {
  try {
    return /^[a-z][a-z\d+.-]*:\/\/./i.test(decodeURIComponent(text ?? ''));
  } catch {
    return false;
  }
}

const getHost = (url: string) => url.match(/^https?:\/\/([^/?#]+)/i)?.[1]?.toLowerCase();

/**
 * Reads a dynamic link: an address at `settings.linkHost`, whose query contains the link to open and the parameters
 * of an advertising campaign. Returns null for all other links.
 */
export function readDynamicLink(url: string | null | undefined): DynamicLink | null {
  if (!url || getHost(url) !== settings.linkHost) return null;
  const target = getParamValueByName('link', url);
  const campaign = UTM_NAMES.flatMap((name) => {
    const value = getParamValueByName(name, url);
    return value ? [[name, value]] : [];
  });
  return { url: isValidLink(target) ? target : url, utmParameters: Object.fromEntries(campaign) };
}
