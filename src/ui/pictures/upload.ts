import { callWithLoginRetry } from '@/core/session/callWithRetry';
import { Toast } from '@/ui/overlays/Toast';

// This file is separate from `imagePicking.ts`, which browsers load only when a form needs it.

/** A picture in a form. A picture from the device gets its `imageId` when it has been uploaded. */
export type FormPicture = { imagePath?: string; imageId?: number | null };

/** True for a picture from the device that the server doesn't have yet. A web address means that the server has it. */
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

/** Uploads a picture for a form. If the session has expired, the upload is repeated after a new login. */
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
