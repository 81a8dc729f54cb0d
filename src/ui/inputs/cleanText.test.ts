/*
 * Runs each text of a table through its cleaner, and compares the result exactly. The table groups
 * its rows by cleaner. The last statement flattens these groups, so each row becomes a test of its
 * own and one failure doesn't hide the rows after it. The cleaners are called directly, without an
 * input around them.
 */
import {
  cleanVerificationCode,
  cleanEmail,
  cleanMileage,
  cleanPassword,
  cleanPhone,
  cleanPlate,
  type TextCleaner,
} from './cleanText';

/**
 * An expected `undefined` means that the cleaner rejects the text. Some rows lie right at a limit:
 * "서울 12 가 3" has 9 characters, as many as "123가 4567", and comes back with its spaces, while "서울
 * 12 가 34" has 10 and loses them. In "11115678", up to four digits may stand before the code, so
 * "5678" is left, but "12934" has only one digit to spare and fails.
 */
const CASES: [clean: TextCleaner, texts: [text: string, taken: string | undefined][]][] = [
  [
    cleanEmail,
    [
      ['ho ng@example.com ', 'hong@example.com'],
      ['\u200bhong@example.com', 'hong@example.com'],
    ],
  ],
  [
    cleanPassword,
    [
      [' abcd123!\n', 'abcd123!'],
      ['abcd 123!', undefined],
      ['임시 비밀번호는 abcd123! 입니다.', undefined],
    ],
  ],
  [
    cleanPhone,
    [
      ['010', '010'],
      ['0108010-9430-6665', '01094306665'],
      ['01033729010-3285-3508', '01032853508'],
      ['010-1234-5678', '01012345678'],
      ['０１０－１２３４－５６７８', '01012345678'],
      ['\u202a+82 10-1234-5678\u202c', '01012345678'],
      ['82 (0)10 1234 5678', '01012345678'],
      ['+82 (0)2 123 4567', '021234567'],
      ['031-8210-1234', '03182101234'],
      // The user has deleted the beginning of the number, and will type it again.
      ['82101234', '82101234'],
      ['010-1234-5678(집) 010-5555-6666', '01012345678'],
      ['+82 10-1234-5678, +82 10-5555-6666', '01012345678'],
      ['02-123-4567 / 010-1234-5678', '01012345678'],
      ['010-1234-5678 1588-0000', '01012345678'],
      ['01012348210 집 02-555-1234', '01012348210'],
      ['홍길동 010-1234-5678 2026-12-31', '01012345678'],
      // The number was pasted behind the beginning of another one.
      ['0108210-1234-5678', '01012345678'],
      ['0101010-1234-5678', '01012345678'],
      ['010010-1234-5678', '01012345678'],
      // A number with one digit too many is rejected, and not shortened to another number.
      ['010123456789', undefined],
      ['010912345678', undefined],
      ['901012345678', '01012345678'],
    ],
  ],
  [
    cleanVerificationCode,
    [
      ['12', '12'],
      ['１２３４', '1234'],
      ['[카브린] 인증번호 [1234]를 3분 안에 입력해주세요. 문의 1588-0000', '1234'],
      ['12934', undefined],
      ['11115678', '5678'],
      ['985678', '5678'],
    ],
  ],
  [
    cleanMileage,
    [
      ['42000', '42,000'],
      ['4,22000', '422,000'],
      [' 80,000 km ', '80,000'],
      ['４２，０００㎞', '42,000'],
      ['42,000km / 2019', undefined],
      ['2019 42,000km', undefined],
      ['4.2만km', undefined],
      ['-5000', undefined],
      ['12,345,678', undefined],
    ],
  ],
  [
    cleanPlate,
    [
      ['123가 4567', '123가 4567'],
      ['서울 12 가 3', '서울 12 가 3'],
      ['서울 12 가 34', '서울12가34'],
      ['서울 12 가 3456', '서울12가3456'],
      ['서울 12가 3456 그랜저', '서울12가3456'],
      ['차량번호 １２가 3456', '12가3456'],
      // The 5 is part of the car's name, and must not become part of the plate.
      ['K5 12가 3456', '12가3456'],
      ['123가 4567 34나 5678', '123가4567'],
      ['123가 456734나 5678', undefined],
      ['서울 12가 34567', undefined],
      ['1293가 4567', undefined],
      ['123가 45678', undefined],
    ],
  ],
];

// The function goes last in each row because the title uses up the first three values.
// `clean.name` is the name that the function got where it was defined, so the rows of `cleanEmail`
// appear as "removeSpaces".
test.each(
  CASES.flatMap(([clean, texts]) => texts.map(([text, taken]) => [clean.name, text, taken, clean] as const)),
)('%s turns %j into %j', (_, text, taken, clean) => expect(clean(text)).toBe(taken));
