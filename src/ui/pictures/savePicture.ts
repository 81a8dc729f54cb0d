import { photoLibrary } from '@/platform/photoLibrary';
import { Toast } from '@/ui/overlays/Toast';

import { isSavingAllowed } from './isSavingAllowed';

/** Keeps a picture among the user's photos. */
export async function savePicture(address: string): Promise<void> {
  if (!(await isSavingAllowed())) return;
  try {
    await photoLibrary.save(address);
    Toast.show('이미지 저장 완료');
  } catch {
    Toast.show('이미지 저장 실패');
  }
}
