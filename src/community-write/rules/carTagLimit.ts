import type { CarTags } from '@/cars/types';
import { NUM_OF_CAR_TAG_LIMIT } from '@/core/config/constants';
import { Toast } from '@/ui/overlays/Toast';

import { countEntries } from './postInProgress';

/** Returns true if the user can add another car tag to the post. Otherwise, shows a toast that names the limit. */
export function checkCarTagLimit(tags: CarTags = {}): boolean {
  if (countEntries(tags) < NUM_OF_CAR_TAG_LIMIT) return true;
  Toast.show('차량 태그는 3개까지 가능합니다.');
  return false;
}
