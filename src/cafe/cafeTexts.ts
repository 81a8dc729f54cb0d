import type { PopupOptions } from '@/ui/overlays/PopupCard';

export const TRY_AGAIN = '다시 시도해 주세요.';
export const GENERIC_FAILURE = '에러가 발생했습니다.';

export const CAFE_LIMIT_POPUP: PopupOptions = {
  title: '카페 만들기 불가 안내',
  description: '카페는 최대 5개까지 운영할 수 있습니다.',
  rightButtonTitle: '확인',
};
