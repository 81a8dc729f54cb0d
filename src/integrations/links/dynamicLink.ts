import { settings } from '@/core/config/settings';
import { getParamValueByName } from '@/core/utils';
import { appManifest } from '@/integrations/updates/appManifest';

/** Links that begin so are the app's own, each to one of its screens. */
export const APP_LINK = `${appManifest.scheme}://`;

type DynamicLink = { url: string; utmParameters: Record<string, string> };

const UTM_NAMES = ['utm_source', 'utm_medium', 'utm_campaign', 'utm_term', 'utm_content'];

/** A link from outside can be cut off or escaped wrongly: it counts only when it can be read. */
export function isLink(text: string | null | undefined): text is string {
  try {
    return /^[a-z][a-z\d+.-]*:\/\/./i.test(decodeURIComponent(text ?? ''));
  } catch {
    return false;
  }
}

const getHostOf = (url: string) => url.match(/^https?:\/\/([^/?#]+)/i)?.[1]?.toLowerCase();

/** Links of the link domain carry the link that they stand for, and the campaign they belong to. */
export function readDynamicLink(url: string | null | undefined): DynamicLink | null {
  if (!url || getHostOf(url) !== settings.linkHost) return null;
  const target = getParamValueByName('link', url);
  const campaign = UTM_NAMES.flatMap((name) => {
    const value = getParamValueByName(name, url);
    return value ? [[name, value]] : [];
  });
  return { url: isLink(target) ? target : url, utmParameters: Object.fromEntries(campaign) };
}
