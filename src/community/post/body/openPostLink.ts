import { isWeb } from '@/core/config/platformFlags';
import { push } from '@/core/navigation/navigation';
import { WEB } from '@/core/navigation/routeNames';
import { openScreenAbove, getScreenPath } from '@/integrations/links/openLink';
import { openExternalLink } from '@/integrations/pages/openOutside';

/** Browsers pass over blanks and control characters when they read a scheme. */
const runsCode = (link: string) => /^(javascript|data|vbscript):/i.test(link.replace(/[^!-~]/g, ''));

/** Opens an address that a member has put into a post or a comment. */
export function openPostLink(link: string): void {
  if (!link || runsCode(link)) return;
  const path = getScreenPath(link);
  if (isWeb) openExternalLink(link);
  else if (path) openScreenAbove(path);
  else push(WEB, { url: link, title: '카브린' });
}
