import { isWeb } from '@/core/config/platformFlags';
import { push } from '@/core/navigation/navigation';
import { WEB } from '@/core/navigation/routeNames';
import { openScreenAbove, getScreenPath } from '@/integrations/links/openLink';
import { openExternalLink } from '@/integrations/pages/openOutside';

/**
 * True if the link would run a script of its author instead of opening a page. Browsers ignore spaces and control
 * characters in front of the colon, so these are removed before the check.
 */
const hasScriptScheme = (link: string) => /^(javascript|data|vbscript):/i.test(link.replace(/[^!-~]/g, ''));

/** Opens a link that a member has put into a post or a comment. */
export function openLinkInPost(link: string): void {
  if (!link || hasScriptScheme(link)) return;
  // If the link leads to the mobile website, this is the path of the app's screen for it. Otherwise it is undefined.
  const path = getScreenPath(link);
  if (isWeb) openExternalLink(link);
  else if (path) openScreenAbove(path);
  else push(WEB, { url: link, title: '카브린' });
}
