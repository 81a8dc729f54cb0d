import { addComma } from '@/core/format';

// The user may paste a long text into an input that needs only a phone number, a code or the like. Each function here
// finds the needed part for one kind of input. Pass it to the input as the prop `clean`.

/** Returns the text that the input shows instead of `text`. With undefined, the input keeps its previous text. */
export type TextCleaner = (text: string) => string | undefined;

/** White space, and invisible characters that are often copied together with a text. */
const SPACES = /[\s\p{Cf}]+/gu;
const removeSpaces = (text: string) => text.replace(SPACES, '');

/** Replaces wide characters, such as "１", by the normal ones. */
const normalizeWidth = (text: string) => text.normalize('NFKC');
const toDigits = (text: string) => normalizeWidth(text).replace(/\D/g, '');

/** Removes all spaces. The keyboards of phones add a space to each address that they suggest. */
export const cleanEmail: TextCleaner = removeSpaces;

/**
 * Removes spaces at the beginning and at the end. It rejects a password with a space inside: the user can't see the
 * characters, and would not notice that one was removed.
 */
export function cleanPassword(text: string): string | undefined {
  const password = removeSpaces(text);
  const hadSpaceInside = !text.includes(password); // For example, "ab cd" doesn't include "abcd".
  return hadSpaceInside ? undefined : password;
}

/**
 * Matches a mobile number, such as "010-1234-5678" or "+82 10 1234 5678". In "0108010-9430-6665", the user has typed
 * "0108" and then pasted a whole number. Only the pasted number matches.
 */
const MOBILE_NUMBER = /(?:82\D*0?|0)10(?!\d*(?:0|82)10\D\d{4})\D*(\d{4})\D*(\d{4})(?!\d)/;
const COUNTRY_CODE = /^820?(?=[1-9]\d{7})/;

/** Returns the digits of a Korean phone number. The text may be a copied contact, with a name and a country code. */
export function cleanPhone(text: string): string | undefined {
  const mobile = MOBILE_NUMBER.exec(normalizeWidth(text));
  if (mobile) return `010${mobile[1]}${mobile[2]}`;
  // The number is not complete yet, or it is not a mobile number.
  const digits = toDigits(text).replace(COUNTRY_CODE, '0');
  return digits.length <= '01012345678'.length ? digits : undefined;
}

/** Matches a code of four digits in any text. In "123456", the user has typed "12" and then pasted the code "3456". */
const VERIFICATION_CODE = /(?:^|\D|^\d{2,4})(\d{4})(?!\d)/;

/** Returns the code of four digits. The text may be the whole message with the code. */
export function cleanVerificationCode(text: string): string | undefined {
  const digits = toDigits(text);
  return digits.length <= 4 ? digits : VERIFICATION_CODE.exec(normalizeWidth(text))?.[1];
}

/** Matches a single number, with or without "km" behind it. */
const MILEAGE = /^\s*([\d,]+)\s*(?:km\s*)?$/i;

/** Returns the mileage with commas, such as "42,000". It rejects a text with several numbers: "2019 42,000km". */
export function cleanMileage(text: string): string | undefined {
  const digits = MILEAGE.exec(normalizeWidth(text))?.[1]!.replace(/,/g, '');
  return digits && digits.length <= '9999999'.length ? addComma(digits) : undefined;
}

const MAX_PLATE_LENGTH = '123가 4567'.length;

/** Matches a complete number plate in any text. Old plates begin with the name of a region, such as "서울". */
const PLATE =
  /(?:^|\D)((?:(?:서울|부산|대구|인천|광주|대전|울산|세종|강원|제주|경[기남북]|충[남북]|전[남북])\s*(?=\d\d\s*[가-힣]))?\d{2,3}\s*[가-힣]\s*\d{4})(?!\d)/;

/** Matches a number plate without spaces, even if its last digits are still missing. */
const PLATE_SO_FAR = /^[가-힣]{0,2}\d{2,3}[가-힣]\d{0,4}$/;

/** Finds the number plate in a longer text, and returns it without spaces. */
export function cleanPlate(text: string): string | undefined {
  if (text.length <= MAX_PLATE_LENGTH) return text; // The user may still be typing.
  const normalizedText = normalizeWidth(text);
  // `PLATE` matches only a complete plate. Without a match, the whole text may be an incomplete one.
  const plate = removeSpaces(PLATE.exec(normalizedText)?.[1] ?? normalizedText);
  return PLATE_SO_FAR.test(plate) ? plate : undefined;
}
