import { Alert } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Toast } from '@/ui/overlays/Toast';

const AUTHOR_ONLY = '재고문의 게시글의 댓글은\n글 작성자만 가능합니다.';

/** Tells an outsider why there is no commenting on a stock inquiry. */
export const showAuthorOnlyNotice = () => (isWeb ? Toast.show(AUTHOR_ONLY) : Alert.alert('', AUTHOR_ONLY));
