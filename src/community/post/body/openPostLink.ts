import { MOBILE_WEB_URL } from '@/core/config/environment';
import { isWeb } from '@/core/config/platformFlags';
import { navigate } from '@/core/navigation/navigation';
import { WEB } from '@/core/navigation/routeNames';
import { openScreen } from '@/integrations/links/openLink';
import { openOutside } from '@/integrations/pages/outside';

/** Browsers pass over blanks and control characters when they read a scheme. */
const runsCode = (link: string) => /^(javascript|data|vbscript):/i.test(link.replace(/[^!-~]/g, ''));

/** The path of an address of the mobile web site. A host that only begins like it is another site. */
function getOwnPath(link: string): string | undefined {
  const base = [MOBILE_WEB_URL.pro, MOBILE_WEB_URL.dev]
    .flatMap((site) => [site, site.replace('https://', 'http://')])
    .find((site) => link.startsWith(`${site}/`));
  return base && link.slice(base.length);
}

/** Opens an address that a member has put into a post or a comment. */
export function openPostLink(link: string): void {
  if (!link || runsCode(link)) return;
  const path = getOwnPath(link);
  if (isWeb) openOutside(link);
  else if (path) openScreen(path);
  else navigate(WEB, { url: link, title: '카브린' });
}
