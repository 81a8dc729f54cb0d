/** The photo picker has returned no photo: the app lacks the permission, or the user has cancelled. */
export class PickError extends Error {
  readonly code: 'E_PERMISSION_MISSING' | 'E_PICKER_CANCELLED';

  constructor(code: PickError['code']) {
    super(code);
    this.code = code;
  }
}

export const getFileName = (path: string) => path.split('/').at(-1) ?? '';
