import { addHttpsPrefix } from '@/core/utils';

/** Not the one that is a part of another address. */
const LINK = /(?:^|[^\w/=])(https?:\/\/[^\s"<>]+)/i;
const BARE_LINK = /(?:^|\s)([a-z\d-]+(?:\.[a-z\d-]+)*\.[a-z]{2,}(?:[/?#]\S*)?)(?=\s|$)/i;

/** The address in the text of a link's field. Apps share a link with words around it. */
export function findAddress(text: string): string {
  const whole = text.trim();
  const link = (LINK.exec(whole) ?? BARE_LINK.exec(whole))?.[1] ?? whole;
  if (link === whole) return addHttpsPrefix(whole);
  // The rest of the sentence, or the mark that closes a quotation.
  return addHttpsPrefix(link.replace(link.includes('(') ? /[.,!?'”’]+$/ : /[.,!?'”’)]+$/, ''));
}
