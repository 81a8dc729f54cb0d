import { photoLibrary } from '@/platform/photoLibrary';
import { Toast } from '@/ui/overlays/Toast';

import { requestSavingPermission } from './requestSavingPermission';

/** Saves a picture to the user's photo library. A toast shows the result. */
export async function savePicture(address: string): Promise<void> {
  if (!(await requestSavingPermission())) return;
  try {
    await photoLibrary.save(address);
    Toast.show('이미지 저장 완료');
  } catch {
    Toast.show('이미지 저장 실패');
  }
}
