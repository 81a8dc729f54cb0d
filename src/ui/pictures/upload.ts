import { callWithLoginRetry } from '@/core/session/callWithRetry';
import { Toast } from '@/ui/overlays/Toast';

// This is not a part of `imagePicking.ts`, because browsers load this file at the start, and the photo picker only when
// a form needs it.

/** A picture in a form. A picked one has the path of its local file, and gets an `imageId` once it is uploaded. */
export type FormPicture = { imagePath?: string; imageId?: number | null };

/**
 * True for a picked picture that the server doesn't have yet. A picture with a web address is on the server already,
 * even if its ID is missing.
 */
export const isUploading = ({ imagePath, imageId }: FormPicture = {}) =>
  !!imagePath && !imageId && !imagePath.startsWith('http');

export const UPLOAD_FAILED = '이미지가 등록되지 않았습니다.\n다시 시도해 주세요.';

/** Shown if the user submits a form before its pictures are uploaded. */
export const UPLOAD_RUNNING = '사진을 올리고 있습니다.\n잠시 후 다시 눌러 주세요.';

type Upload<Stored> = {
  request: () => Promise<Stored>;
  /** False once the user has removed or replaced the picture, or left the form. The result is then ignored. */
  isStillInForm: () => boolean;
  onStored: (stored: Stored) => void;
  /** Removes the picture from the form. `uploadPicture` shows the error message itself. */
  onFailed: () => void;
};

/**
 * Uploads a picture that was picked for a form. If the session has expired, the upload is repeated after a new login.
 */
export async function uploadPicture<Stored>({ request, isStillInForm, onStored, onFailed }: Upload<Stored>) {
  try {
    const stored = await callWithLoginRetry(request);
    if (isStillInForm()) onStored(stored);
    return stored;
  } catch (failure) {
    if (isStillInForm()) {
      onFailed();
      Toast.show(UPLOAD_FAILED);
    }
    throw failure;
  }
}
