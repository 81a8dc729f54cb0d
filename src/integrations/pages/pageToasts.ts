import { Toast, type ToastIcon } from '@/ui/overlays/Toast';

import { stringOrEmpty } from './pageMessages';

/** Shows a text from a hosted page as a toast. */
export function showPageToast(message: unknown, icon?: ToastIcon): void {
  const text = stringOrEmpty(message);
  if (text) Toast.show(text, icon);
}

export const showLoadError = () => Toast.show('에러가 발생했습니다.', 'caution');
