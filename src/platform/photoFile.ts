/** Why no photo came: the code tells a missing permission from a pick that the user gave up. */
export class PickError extends Error {
  readonly code: 'E_PERMISSION_MISSING' | 'E_PICKER_CANCELLED';

  constructor(code: PickError['code']) {
    super(code);
    this.code = code;
  }
}

export const getFileName = (path: string) => path.split('/').at(-1) ?? '';
