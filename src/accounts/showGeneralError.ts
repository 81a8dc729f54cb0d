import { Toast } from '@/ui/overlays/Toast';

/** What the account screens say about a refusal for which they have no words of their own. */
export const showGeneralError = () => Toast.show('오류가 발생하였습니다.');
