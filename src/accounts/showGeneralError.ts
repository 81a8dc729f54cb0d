import { serverMessageOr } from '@/ui/overlays/showFailure';
import { Toast } from '@/ui/overlays/Toast';

export const GENERAL_ERROR = '오류가 발생하였습니다.';

/** For failures without a message of their own. */
export const showGeneralError = () => Toast.show(GENERAL_ERROR);

/** Returns the server's message about a refused request, or a general one if the server has none for the user. */
export const getRefusalMessage = serverMessageOr(GENERAL_ERROR);
