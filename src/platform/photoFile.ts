/** Thrown if the photo picker returns no photo, because the app lacks the permission or the user has cancelled. */
export class PickError extends Error {
  readonly code: 'E_PERMISSION_MISSING' | 'E_PICKER_CANCELLED';

  constructor(code: PickError['code']) {
    super(code);
    this.code = code;
  }
}

export const getFileName = (path: string) => path.split('/').at(-1) ?? '';
