import { createRefusalMessage } from '@/ui/overlays/showFailure';
import { Toast } from '@/ui/overlays/Toast';

export const GENERAL_ERROR = '오류가 발생하였습니다.';

/** Shows a toast that something has failed. Use this for failures without a message of their own. */
export const showGeneralError = () => Toast.show(GENERAL_ERROR);

/** Returns the server's message about a refused request. Without such a message, returns a general one. */
export const getRefusalMessage = createRefusalMessage(GENERAL_ERROR);
