import { addComma } from '@/core/format';

/** The text that a field takes. Nothing leaves the field as it was. */
export type TextCleaner = (text: string) => string | undefined;

/** White space, and marks that nobody sees, which come along with what is copied. */
const BLANKS = /[\s\p{Cf}]+/gu;
const withoutBlanks = (text: string) => text.replace(BLANKS, '');

/** With wide digits as plain ones. */
const toPlain = (text: string) => text.normalize('NFKC');
const toDigits = (text: string) => toPlain(text).replace(/\D/g, '');

/** Phones add a blank to an address that they suggest. */
export const cleanEmail: TextCleaner = withoutBlanks;

/** Nobody sees what would become of one with a blank in its middle. */
export function cleanPassword(text: string): string | undefined {
  const password = withoutBlanks(text);
  return text.includes(password) ? password : undefined;
}

/** Not with a digit too many, nor made of what stood there and the beginning of what was pasted behind it. */
const MOBILE = /(?:82\D*0?|0)10(?!\d*(?:0|82)10\D\d{4})\D*(\d{4})\D*(\d{4})(?!\d)/;
const COUNTRY_CODE = /^820?(?=[1-9]\d{7})/;

/** As it is dialled in Korea. A contact may bring the country's code, words and a second number along. */
export function cleanPhone(text: string): string | undefined {
  const mobile = MOBILE.exec(toPlain(text));
  if (mobile) return `010${mobile[1]}${mobile[2]}`;
  const digits = toDigits(text).replace(COUNTRY_CODE, '0');
  return digits.length <= '01012345678'.length ? digits : undefined;
}

/** Of a whole message, too, or pasted behind what stood there. */
export function cleanVerificationCode(text: string): string | undefined {
  const digits = toDigits(text);
  return digits.length <= 4 ? digits : /(?:^|\D|^\d{2,4})(\d{4})(?!\d)/.exec(toPlain(text))?.[1];
}

/** A number beside another, such as the car's year, makes another mileage: only one that stands alone is taken. */
export function cleanMileage(text: string): string | undefined {
  const digits = /^\s*([\d,]+)\s*(?:km\s*)?$/i.exec(toPlain(text))?.[1]!.replace(/,/g, '');
  return digits && digits.length <= '9999999'.length ? addComma(digits) : undefined;
}

const LONGEST_PLATE = '123가 4567'.length;

/** With the region that old ones begin with: the same plate without it is another car's. */
const PLATE =
  /(?:^|\D)((?:(?:서울|부산|대구|인천|광주|대전|울산|세종|강원|제주|경[기남북]|충[남북]|전[남북])\s*(?=\d\d\s*[가-힣]))?\d{2,3}\s*[가-힣]\s*\d{4})(?!\d)/;

/** One key too many makes no other plate. */
const BEGUN = /^[가-힣]{0,2}\d{2,3}[가-힣]\d{0,4}$/;

/** One that doesn't fit loses its blanks, and the words beside it. */
export function cleanPlate(text: string): string | undefined {
  if (text.length <= LONGEST_PLATE) return text;
  const plain = toPlain(text);
  const plate = withoutBlanks(PLATE.exec(plain)?.[1] ?? plain);
  return BEGUN.test(plate) ? plate : undefined;
}
