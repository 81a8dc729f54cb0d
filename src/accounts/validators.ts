import FORBIDDEN_WORD_LIST from './forbiddenWords.json';

/** An address of letters and digits. A single hyphen, underscore or full stop may stand between two of them. */
export const regExpEmail = /^[a-z\d]+(?:[-_.][a-z\d]+)*@[a-z\d]+(?:[-_.][a-z\d]+)*\.[a-z]{2,3}$/i;

/** 8 to 32 characters, with at least one letter, one digit and one of these special characters. */
export const regExpPassword = /^(?=.*[a-z])(?=.*\d)(?=.*[!@#$%^~*.+=-]).{8,32}$/i;

/** Matches each text that ends like "12가3456". Older plates begin with the name of a region, such as "서울12가3456". */
export const regExpCarPlateNumber = /\d{2,3}[가-힣]\d{4}$/;

/** True if the whole text is a forbidden word. A text that only contains such a word is allowed. */
export const isForbiddenWord = (text: string) => FORBIDDEN_WORD_LIST.includes(text);

export const EMAIL_FORM_ERROR = '이메일 형식을 확인해주세요.';
export const PASSWORD_FORM_ERROR = '영어, 숫자, 특수문자를 조합해 8자리 이상으로 설정해주세요.';
export const PASSWORD_MISMATCH_ERROR = '비밀번호가 일치하지 않습니다.';
export const FORBIDDEN_WORD_ERROR = '사용할 수 없는 단어가 포함되어 있습니다.';
