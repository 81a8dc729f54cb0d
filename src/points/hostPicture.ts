import { DEFAULT_IMAGE_URL } from '@/core/config/constants';

/** The `source` of a picture of the image host. */
export const hostPicture = (path: string) => ({ uri: DEFAULT_IMAGE_URL + path });
