import { addComma } from '@/core/format';

// Inputs for one number, code or address accept whatever the user pastes, and take only the part that they need. Each
// function here finds this part for one kind of input. Pass it to the input as the prop `clean`.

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
 * Removes spaces at the beginning and at the end. A password with a space inside is not accepted at all. The user can't
 * see the characters of a password, and would not notice that a space was removed.
 */
export function cleanPassword(text: string): string | undefined {
  const password = removeSpaces(text);
  const hadSpaceInside = !text.includes(password);
  return hadSpaceInside ? undefined : password;
}

/**
 * Matches a mobile number, such as "010-1234-5678" or "+82 10 1234 5678", if no further digit follows. The user may
 * paste a number behind the beginning of another number, as in "0108010-9430-6665". The first part with `?!` skips this
 * beginning, so that the pasted number matches.
 */
const MOBILE_NUMBER = /(?:82\D*0?|0)10(?!\d*(?:0|82)10\D\d{4})\D*(\d{4})\D*(\d{4})(?!\d)/;
const COUNTRY_CODE = /^820?(?=[1-9]\d{7})/;

/**
 * Returns the digits to dial inside Korea. The text may also be a copied contact, with a name, the country code or a
 * second number.
 */
export function cleanPhone(text: string): string | undefined {
  const mobile = MOBILE_NUMBER.exec(normalizeWidth(text));
  if (mobile) return `010${mobile[1]}${mobile[2]}`;
  const digits = toDigits(text).replace(COUNTRY_CODE, '0');
  return digits.length <= '01012345678'.length ? digits : undefined;
}

/** Matches four digits in any text. Two to four digits that were in the input before the paste may precede them. */
const VERIFICATION_CODE = /(?:^|\D|^\d{2,4})(\d{4})(?!\d)/;

/** Returns the code of four digits. The text may also be the whole message in which the user got the code. */
export function cleanVerificationCode(text: string): string | undefined {
  const digits = toDigits(text);
  return digits.length <= 4 ? digits : VERIFICATION_CODE.exec(normalizeWidth(text))?.[1];
}

/** Matches a single number, with or without "km" behind it. */
const MILEAGE = /^\s*([\d,]+)\s*(?:km\s*)?$/i;

/**
 * Returns the mileage with commas, such as "42,000". A text with several numbers, such as "2019 42,000km", is not
 * accepted, because the mileage could be any of them.
 */
export function cleanMileage(text: string): string | undefined {
  const digits = MILEAGE.exec(normalizeWidth(text))?.[1]!.replace(/,/g, '');
  return digits && digits.length <= '9999999'.length ? addComma(digits) : undefined;
}

const MAX_PLATE_LENGTH = '123가 4567'.length;

/**
 * Matches a complete number plate in any text. Old plates begin with the name of a region, such as "서울". This name
 * belongs to the match, because the same plate without it is that of another car.
 */
const PLATE =
  /(?:^|\D)((?:(?:서울|부산|대구|인천|광주|대전|울산|세종|강원|제주|경[기남북]|충[남북]|전[남북])\s*(?=\d\d\s*[가-힣]))?\d{2,3}\s*[가-힣]\s*\d{4})(?!\d)/;

/** Matches a number plate without spaces. The last digits may still be missing. */
const PLATE_SO_FAR = /^[가-힣]{0,2}\d{2,3}[가-힣]\d{0,4}$/;

/**
 * Accepts every text that is no longer than a number plate. In a longer text, it finds the plate, and returns that
 * without spaces.
 */
export function cleanPlate(text: string): string | undefined {
  if (text.length <= MAX_PLATE_LENGTH) return text;
  const normalizedText = normalizeWidth(text);
  const plate = removeSpaces(PLATE.exec(normalizedText)?.[1] ?? normalizedText);
  return PLATE_SO_FAR.test(plate) ? plate : undefined;
}
