import { BUY_COUNT, GENDER, RESIDENCE_LIST } from '../profileLabels';
import type { ProfileChange, UserInfo } from '../userApi';
import type { AccountEditForm } from '../userSlice';

type ProfileForm = Pick<
  AccountEditForm,
  'email' | 'nickname' | 'name' | 'birth' | 'gender' | 'residence' | 'buyCount'
>;

/** `count` is -1 for a member who has bought no car. It is missing if the member has not answered the question. */
function toBuyCountChoice(count: number | null | undefined): ProfileForm['buyCount'] {
  if (!count) return { value: '', label: '' };
  return { value: count, label: BUY_COUNT[Math.max(count, 0)] ?? '' };
}

/** Converts the profile that the server returns into the fields of the form in which members edit it. */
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
    buyCount: toBuyCountChoice(info.buy_count),
  };
}

/** Converts the fields of the form in which members edit their profile into the record that the server stores. */
export const toProfileChange = (form: Omit<ProfileForm, 'email'>, phone: string): ProfileChange => ({
  phone,
  name: form.name,
  nickname: form.nickname,
  birth_date: form.birth.value,
  location: form.residence.value,
  buy_count: form.buyCount.value,
  gender: form.gender.value,
});

/** Returns only the fields that the member has changed: those that differ from the profile that was loaded. */
export const getChangedFields = (
  profile: ProfileChange,
  loadedProfile: ProfileChange | undefined,
): Partial<ProfileChange> =>
  Object.fromEntries(
    Object.entries(profile).filter(
      ([field, value]) => value !== loadedProfile?.[field as keyof ProfileChange],
    ),
  );
