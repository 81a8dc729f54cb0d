import { addHttpsPrefix } from '@/core/utils';

/** Finds an address with "http" in a text. Ignores an address inside another one: "a.kr/?url=https://b.kr". */
const URL_IN_TEXT = /(?:^|[^\w/=])(https?:\/\/\S+)/i;
/** Finds an address without "http" in a text, such as "blog.naver.com/1". */
const DOMAIN_IN_TEXT = /(?:^|\s)([a-z\d-]+(?:\.[a-z\d-]+)*\.[a-z]{2,}(?:[/?#]\S*)?)(?=\s|$)/i;
/** Matches a text without spaces that contains a dot or "://", such as an address in Korean letters. */
const SINGLE_WORD_WITH_DOT = /^\S+(?:\.|:\/\/)\S+$/;

export const INVALID_LINK_MESSAGE = '확인이 불가능한 URL입니다.';

/** Finds the web address in a text that the user has typed or pasted, such as "Have a look: https://a.kr/1." */
export function findLinkAddress(text = ''): string | undefined {
  const trimmedText = text.trim();
  const match = URL_IN_TEXT.exec(trimmedText) ?? DOMAIN_IN_TEXT.exec(trimmedText);
  const link = match?.[1] ?? SINGLE_WORD_WITH_DOT.exec(trimmedText)?.[0];
  if (!link) return undefined;
  const hasOtherText = link !== trimmedText;
  if (!hasOtherText) return addHttpsPrefix(link);

  // The end of an HTML tag may follow the address, or punctuation. Remove both.
  const [address = ''] = link.split(/["<>]/);
  // A closing parenthesis is part of the address if that also contains an opening one.
  const punctuation = address.includes('(') ? /[.,!?'”’]+$/ : /[.,!?'”’)]+$/;
  return addHttpsPrefix(address.replace(punctuation, ''));
}
