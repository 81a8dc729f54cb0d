import { findAdded, toDigits, type Reading } from '@/ui/inputs/useReading';

const LONGEST = '01012345678'.length;

const toDialled = (text: string) => toDigits(text).replace(/^820?(?=[1-9]\d{7})/, '0');

/**
 * The digits of a phone number, as it is dialled in Korea. People paste it with hyphens or words around it, and
 * phones write it with the country's code, behind marks that nobody sees. A whole mobile number that is pasted into
 * what stood there, a beginning or the former number, takes its place.
 */
export const PHONE_NUMBER: Reading = {
  maxLength: LONGEST,
  // Whoever types the country's code gets to the end, too.
  keep: (text) => (toDigits(text).length > LONGEST ? toDialled(text) : toDigits(text)),
  read: (text, before) => {
    const pasted = toDialled(findAdded(text, before)).slice(0, LONGEST);
    return /^010\d{8}$/.test(pasted) ? pasted : toDialled(text);
  },
};

/** Whether it is worth sending a code to what was typed. The server judges the rest. */
export const hasPhoneLength = ({ length }: string) => length === 10 || length === 11;
