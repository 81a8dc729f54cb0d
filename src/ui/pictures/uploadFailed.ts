/** Apart from the picker, which the sagas of the first script do without. */
export const UPLOAD_FAILED = '이미지가 등록되지 않았습니다.\n다시 시도해 주세요.';
