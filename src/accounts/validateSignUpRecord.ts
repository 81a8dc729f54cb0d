import { API_ERRORS, ApiError } from '@/core/api/apiError';
import { APPLE, KAKAO } from '@/core/config/constants';

import type { SignUpRecord } from './types';

type Field = keyof SignUpRecord;

const REQUIRED_NUMBERS: readonly Field[] = ['sns_type', 'buy_count'];
const REQUIRED_TEXTS: readonly Field[] = ['email', 'nickname', 'phone'];
const PERSONAL_TEXTS: readonly Field[] = ['name', 'birth_date', 'gender'];

/** Returns the texts that a sign-up through this platform requires, in addition to `REQUIRED_TEXTS`. */
function getRequiredTextFields(platform: string | undefined): readonly Field[] {
  if (platform === KAKAO) return ['platform'];
  if (platform === APPLE) return [...PERSONAL_TEXTS, 'platform'];
  // All other values stand for an e-mail account.
  return [...PERSONAL_TEXTS, 'password'];
}

/** Throws an `ApiError` for a record that the server would refuse. */
export function validateSignUpRecord(record: SignUpRecord): void {
  const texts = [...REQUIRED_TEXTS, ...getRequiredTextFields(record.platform)];
  const isComplete = [...REQUIRED_NUMBERS, ...texts].every((field) => record[field]);
  if (!isComplete) {
    throw new ApiError(API_ERRORS.ERROR_422_UNPROCESSABLE_ENTITY_REQUIRED);
  }
  const hasRightTypes =
    REQUIRED_NUMBERS.every((field) => typeof record[field] === 'number') &&
    texts.every((field) => typeof record[field] === 'string') &&
    // The location may be an empty text, but it must not be missing.
    typeof record.location === 'string' &&
    (!record.id_user_guest || typeof record.id_user_guest === 'number') &&
    (!record.is_new || typeof record.is_new === 'boolean');
  if (!hasRightTypes) throw new ApiError(API_ERRORS.ERROR_422_UNPROCESSABLE_ENTITY_TYPE_ERROR);
}
