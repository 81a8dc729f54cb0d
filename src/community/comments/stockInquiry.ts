import { Alert } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { Toast } from '@/ui/overlays/Toast';

const AUTHOR_ONLY = '재고문의 게시글의 댓글은\n글 작성자만 가능합니다.';

/** Tells the user that only the author of a stock inquiry can comment on it. */
export const showAuthorOnlyNotice = () => (isWeb ? Toast.show(AUTHOR_ONLY) : Alert.alert('', AUTHOR_ONLY));
