import { DOMAIN_LIST } from '@/core/config/constants';

export function splitEmail(text: string): { localPart: string; domain: string } {
  const [localPart = '', domain = ''] = text.split('@');
  return { localPart, domain };
}

/**
 * Returns the common e-mail domains that begin with what the user has typed after the `@`. Returns none if the user has
 * already typed a complete one.
 */
export function suggestEmailDomains(text: string): string[] {
  const { domain } = splitEmail(text);
  if (text === '' || DOMAIN_LIST.includes(domain)) return [];
  return DOMAIN_LIST.filter((listed) => listed.startsWith(domain));
}
