import { DEFAULT_IMAGE_URL } from '@/core/config/constants';

/** Returns the `source` of a picture on the image host. */
export const getPictureSource = (path: string) => ({ uri: DEFAULT_IMAGE_URL + path });
