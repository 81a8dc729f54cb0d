export const TRY_AGAIN = '다시 시도해 주세요.';
