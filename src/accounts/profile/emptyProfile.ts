import type { Gender } from '../profileLabels';

/** The initial values of the profile fields. Both the sign-up and the form for editing the account have them. */
export const EMPTY_PROFILE = {
  name: '',
  isNotDuplicateNickname: false,
  nickname: '',
  birth: { value: '' },
  gender: { value: 'male' as Gender, label: '' },
  residence: { value: '', label: '' },
  buyCount: { value: -1, label: '' },
};
