import type { Refusal } from '@/core/api/requestFailure';
import { Toast } from '@/ui/overlays/Toast';

export const GENERAL_ERROR = '오류가 발생하였습니다.';

/** What the account screens say about a refusal for which they have no words of their own. */
export const showGeneralError = () => Toast.show(GENERAL_ERROR);

/** The server's words. What it says about a failure of its own is meant for engineers. */
export const refusalWords = ({ status, data }: Refusal): string =>
  (status < 500 && data?.message) || GENERAL_ERROR;
