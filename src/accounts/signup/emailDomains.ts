import { DOMAIN_LIST } from '@/core/config/constants';

export function splitEmail(text: string): { localPart: string; domain: string } {
  const [localPart = '', domain = ''] = text.split('@');
  return { localPart, domain };
}

/**
 * Returns the common e-mail domains that begin with what the user has typed after the `@`. If a common domain is
 * already complete, returns none.
 */
export function suggestEmailDomains(text: string): string[] {
  const { domain } = splitEmail(text);
  if (text === '' || DOMAIN_LIST.includes(domain)) return [];
  return DOMAIN_LIST.filter((listed) => listed.startsWith(domain));
}
