import { BUY_COUNT, GENDER, RESIDENCE_LIST } from '../profileLabels';
import type { ProfileChange, UserInfo } from '../userApi';
import type { AccountEditForm } from '../userSlice';

type ProfileForm = Pick<
  AccountEditForm,
  'email' | 'nickname' | 'name' | 'birth' | 'gender' | 'residence' | 'buyCount'
>;

/** Converts the profile that the server returns into the fields of the account edit. */
export function toAccountEditForm(info: UserInfo): ProfileForm {
  const gender = info.gender || 'female';
  const location = info.location || '';
  return {
    email: info.email,
    nickname: info.nickname,
    name: info.name || '',
    birth: info.birth_date ? { value: info.birth_date.slice(0, 4) } : {},
    gender: { value: gender, label: GENDER[gender] },
    residence: { value: location, label: RESIDENCE_LIST[location] ?? '' },
    buyCount: info.buy_count
      ? { value: info.buy_count, label: BUY_COUNT[Math.max(info.buy_count, 0)] ?? '' }
      : { value: '', label: '' },
  };
}

/** Converts the fields of the account edit into the profile that the server stores. */
export const toProfileChange = (form: Omit<ProfileForm, 'email'>, phone: string): ProfileChange => ({
  phone,
  name: form.name,
  nickname: form.nickname,
  birth_date: form.birth.value,
  location: form.residence.value,
  buy_count: form.buyCount.value,
  gender: form.gender.value,
});

/** Returns only those fields of `profile` that differ from the profile that the form was filled with. */
export const getChangedFields = (
  profile: ProfileChange,
  loadedProfile: ProfileChange | undefined,
): Partial<ProfileChange> =>
  Object.fromEntries(
    Object.entries(profile).filter(
      ([field, value]) => value !== loadedProfile?.[field as keyof ProfileChange],
    ),
  );
