import { isForbiddenWord, regExpCarPlateNumber, regExpEmail, regExpPassword } from './validators';

const FORMS = [
  {
    name: 'an e-mail address',
    accepts: (text: string) => regExpEmail.test(text),
    good: ['a@b.kr', 'Hong.Gil-dong_1@My_Mail.CO.KR'],
    // A regular expression with careless nesting would need hours for the last of these.
    bad: [
      '',
      'a+b@c.com',
      'a..b@c.com',
      'a.@c.com',
      'a@b@c.com',
      'a@b.info',
      'a@b.c',
      '가@b.com',
      'a'.repeat(60),
    ],
  },
  {
    name: 'a password',
    accepts: (text: string) => regExpPassword.test(text),
    good: ['abcd123!', 'ABCD123-', '비밀 번호a1=', 'a1!'.padEnd(32, 'x')],
    bad: ['', 'abc123!', 'abcd123_', 'abcd123,', '1234567!', 'abcdefg!', 'abcd123!\n', 'a1!'.padEnd(33, 'x')],
  },
  {
    name: 'a car plate',
    accepts: (text: string) => regExpCarPlateNumber.test(text),
    good: ['12가3456', '123힣4567', '서울12가3456'],
    bad: ['', '1가2345', '12가34567', '12가나3456', '12ㄱ3456'],
  },
  {
    name: 'a nickname',
    accepts: (text: string) => !isForbiddenWord(text),
    good: ['', '운영자 ', '운영자님', 'aDmin'],
    bad: ['운영자', 'admin'],
  },
];

test.each(FORMS)('what passes as $name', ({ accepts, good, bad }) =>
  expect([...good, ...bad].filter(accepts)).toEqual(good),
);
