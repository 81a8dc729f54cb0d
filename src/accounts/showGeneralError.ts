import { serverMessageOr } from '@/ui/overlays/showFailure';
import { Toast } from '@/ui/overlays/Toast';

export const GENERAL_ERROR = '오류가 발생하였습니다.';

/** What the account screens say about a refusal for which they have no words of their own. */
export const showGeneralError = () => Toast.show(GENERAL_ERROR);

export const getRefusalMessage = serverMessageOr(GENERAL_ERROR);
