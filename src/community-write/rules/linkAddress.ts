import { addHttpsPrefix } from '@/core/utils';

/** Not the one that is a part of another address. */
const LINK = /(?:^|[^\w/=])(https?:\/\/\S+)/i;
const BARE_LINK = /(?:^|\s)([a-z\d-]+(?:\.[a-z\d-]+)*\.[a-z]{2,}(?:[/?#]\S*)?)(?=\s|$)/i;

/** The address in the text of a link's field. Apps share a link with words around it. */
export function findAddress(text: string): string {
  const whole = text.trim();
  const link = (LINK.exec(whole) ?? BARE_LINK.exec(whole))?.[1] ?? whole;
  if (link === whole) return addHttpsPrefix(whole);
  // Behind it comes the rest of the sentence, of a quotation or of a tag.
  const [address = ''] = link.split(/["<>]/);
  return addHttpsPrefix(address.replace(address.includes('(') ? /[.,!?'”’]+$/ : /[.,!?'”’)]+$/, ''));
}
