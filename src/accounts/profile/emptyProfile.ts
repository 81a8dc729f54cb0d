import type { Gender } from '../profileLabels';

/** The fields that the sign-up and the account edit have in common, before anything is filled in. */
export const EMPTY_PROFILE = {
  name: '',
  isNotDuplicateNickname: false,
  nickname: '',
  birth: { value: '' },
  gender: { value: 'male' as Gender, label: '' },
  residence: { value: '', label: '' },
  buyCount: { value: -1, label: '' },
};
