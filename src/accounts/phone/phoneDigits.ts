const readPhoneDigits = (text: string) =>
  text
    .normalize('NFKC')
    .replace(/\D/g, '')
    .replace(/^820?(?=[1-9]\d{7})/, '0')
    .slice(0, 11);

/**
 * The digits of a phone number, as it is dialled in Korea. People paste it with hyphens or words around it, and
 * phones write it with the country's code, behind marks that nobody sees. A whole mobile number that is pasted behind
 * what stood there, a beginning or the former number, takes its place.
 */
export function toPhoneDigits(text: string, before: string): string {
  const added = text.startsWith(before) ? readPhoneDigits(text.slice(before.length)) : '';
  return /^010\d{8}$/.test(added) ? added : readPhoneDigits(text);
}

/** Whether it is worth sending a code to what was typed. The server judges the rest. */
export const hasPhoneLength = ({ length }: string) => length === 10 || length === 11;
