import { DOMAIN_LIST } from '@/core/config/constants';

export function splitEmail(text: string): { localPart: string; domain: string } {
  const [localPart = '', domain = ''] = text.split('@');
  return { localPart, domain };
}

/** The domains that could complete what has been typed. A listed one, typed in full, needs none. */
export function suggestEmailDomains(text: string): string[] {
  const { domain } = splitEmail(text);
  if (text === '' || DOMAIN_LIST.includes(domain)) return [];
  return DOMAIN_LIST.filter((listed) => listed.startsWith(domain));
}
