import { callWithLoginRetry } from '@/core/session/callWithRetry';
import { Toast } from '@/ui/overlays/Toast';

// Apart from the picker, which the sagas of the first script do without.

/** A picture in a form: from its pick on the file of the device, and once it is uploaded an `imageId` as well. */
export type FormPicture = { imagePath?: string; imageId?: number | null };

/** The form waits for it. One that came with the form may lack its ID. */
export const isUploading = ({ imagePath, imageId }: FormPicture = {}) =>
  !!imagePath && !imageId && !imagePath.startsWith('http');

export const UPLOAD_FAILED = '이미지가 등록되지 않았습니다.\n다시 시도해 주세요.';

/** What a form says when it is sent too early. */
export const UPLOAD_RUNNING = '사진을 올리고 있습니다.\n잠시 후 다시 눌러 주세요.';

type Upload<Stored> = {
  request: () => Promise<Stored>;
  /** Whether the form still shows this very pick. It may have been removed or replaced, or the form left. */
  isStillInForm: () => boolean;
  onStored: (stored: Stored) => void;
  /** Takes the picture out of the form again. The user is told here. */
  onFailed: () => void;
};

/** Uploads what was picked for a form. An expired session only delays it. */
export async function uploadPicture<Stored>({
  request,
  isStillInForm: isWanted,
  onStored,
  onFailed,
}: Upload<Stored>) {
  try {
    const stored = await callWithLoginRetry(request);
    if (isWanted()) onStored(stored);
    return stored;
  } catch (failure) {
    if (isWanted()) {
      onFailed();
      Toast.show(UPLOAD_FAILED);
    }
    throw failure;
  }
}
