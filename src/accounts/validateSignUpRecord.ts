import { API_ERRORS, ApiError } from '@/core/api/apiError';
import { APPLE, KAKAO } from '@/core/config/constants';

import type { SignUpRecord } from './types';

type Field = keyof SignUpRecord;

const NUMBERS: readonly Field[] = ['sns_type', 'buy_count'];
const TEXTS: readonly Field[] = ['email', 'nickname', 'phone'];
const PERSON: readonly Field[] = ['name', 'birth_date', 'gender'];

/** The texts that a way of signing up needs beyond the common ones. */
function getOwnTexts(platform: string | undefined): readonly Field[] {
  if (platform === KAKAO) return ['platform'];
  return [...PERSON, platform === APPLE ? 'platform' : 'password'];
}

/** Throws an `ApiError` for a record that the server would refuse. */
export function validateSignUpRecord(record: SignUpRecord): void {
  const texts = [...TEXTS, ...getOwnTexts(record.platform)];
  if (![...NUMBERS, ...texts].every((field) => record[field])) {
    throw new ApiError(API_ERRORS.ERROR_422_UNPROCESSABLE_ENTITY_REQUIRED);
  }
  const hasRightTypes =
    NUMBERS.every((field) => typeof record[field] === 'number') &&
    texts.every((field) => typeof record[field] === 'string') &&
    // It may be empty, but not missing.
    typeof record.location === 'string' &&
    (!record.id_user_guest || typeof record.id_user_guest === 'number') &&
    (!record.is_new || typeof record.is_new === 'boolean');
  if (!hasRightTypes) throw new ApiError(API_ERRORS.ERROR_422_UNPROCESSABLE_ENTITY_TYPE_ERROR);
}
