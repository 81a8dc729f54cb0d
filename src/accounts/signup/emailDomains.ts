import { DOMAIN_LIST } from '@/core/config/constants';

export function splitEmail(text: string): { localPart: string; domain: string } {
  const [localPart = '', domain = ''] = text.split('@');
  return { localPart, domain };
}

/** Returns the common e-mail domains that begin with the text after the `@`. Without an `@`, returns all of them. */
export function suggestEmailDomains(text: string): string[] {
  const { domain } = splitEmail(text);
  const isDomainComplete = DOMAIN_LIST.includes(domain);
  if (text === '' || isDomainComplete) return [];
  return DOMAIN_LIST.filter((listed) => listed.startsWith(domain));
}
