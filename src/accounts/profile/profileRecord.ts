import { BUY_COUNT, GENDER, RESIDENCE_LIST } from '../profileLabels';
import type { ProfileChange, UserInfo } from '../userApi';
import type { AccountEditForm } from '../userSlice';

type ProfileForm = Pick<
  AccountEditForm,
  'email' | 'nickname' | 'name' | 'birth' | 'gender' | 'residence' | 'buyCount'
>;

/** `count` says how many cars the member has bought. -1: none. Null or undefined: unknown. */
function toBuyCountChoice(count: number | null | undefined): ProfileForm['buyCount'] {
  if (!count) return { value: '', label: '' };
  const numberOfCars = Math.max(count, 0);
  return { value: count, label: BUY_COUNT[numberOfCars] ?? '' };
}

/** Converts the profile from the server into the fields of the form in which members edit it. */
export function toAccountEditForm(info: UserInfo): ProfileForm {
  const gender = info.gender || 'female';
  const location = info.location || '';
  return {
    email: info.email || '',
    nickname: info.nickname || '',
    name: info.name || '',
    birth: info.birth_date ? { value: info.birth_date.slice(0, 4) } : {},
    gender: { value: gender, label: GENDER[gender] },
    residence: { value: location, label: RESIDENCE_LIST[location] ?? '' },
    buyCount: toBuyCountChoice(info.buy_count),
  };
}

/** Converts the fields of the form back into the profile that is sent to the server. */
export const toServerProfile = (form: Omit<ProfileForm, 'email'>, phone: string): ProfileChange => ({
  phone,
  name: form.name,
  nickname: form.nickname,
  birth_date: form.birth.value,
  location: form.residence.value,
  buy_count: form.buyCount.value,
  gender: form.gender.value,
});
