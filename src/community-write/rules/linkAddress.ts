import { addHttpsPrefix } from '@/core/utils';

/** Not the one that is a part of another address. */
const LINK = /(?:^|[^\w/=])(https?:\/\/\S+)/i;
const BARE_LINK = /(?:^|\s)([a-z\d-]+(?:\.[a-z\d-]+)*\.[a-z]{2,}(?:[/?#]\S*)?)(?=\s|$)/i;
/** Such as that of an address in Korean. */
const WORD = /^\S+(?:\.|:\/\/)\S+$/;

export const INVALID_LINK_MESSAGE = '확인이 불가능한 URL입니다.';

/** The address in the text of a link's field, if there is one. Apps share a link with words around it. */
export function findLinkAddress(text = ''): string | undefined {
  const whole = text.trim();
  const link = (LINK.exec(whole) ?? BARE_LINK.exec(whole))?.[1] ?? WORD.exec(whole)?.[0];
  if (!link || link === whole) return link && addHttpsPrefix(link);
  // Behind it comes the rest of the sentence, of a quotation or of a tag.
  const [address = ''] = link.split(/["<>]/);
  return addHttpsPrefix(address.replace(address.includes('(') ? /[.,!?'”’]+$/ : /[.,!?'”’)]+$/, ''));
}
