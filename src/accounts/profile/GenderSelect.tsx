/*
 * Connects the gender radio buttons to the profile form of the current route: a press is logged
 * with the route's `from` parameter and then stored.
 */
import { logAction } from '@/core/analytics/logAction';
import { useRouteParams } from '@/core/navigation/useRouteParams';

import { GENDER, type Gender } from '../profileLabels';
import { RadioGroup } from './RadioGroup';
import { useProfileForm } from './useProfileForm';

/**
 * `Object.entries` types the keys as plain strings, hence the cast. The buttons follow the order
 * of `GENDER`.
 */
const GENDERS = Object.entries(GENDER).map(([value, label]) => ({ value: value as Gender, label }));

export function GenderSelect() {
  const { from } = useRouteParams();
  const { form, change } = useProfileForm();

  function chooseGender(_index: number, value: Gender, label: string): void {
    logAction('signup_page2_gender_click', '회원가입 성별 선택', { from });
    change({ gender: { value, label } });
  }

  return (
    <RadioGroup
      accessibilityLabel="성별"
      checked={form.gender.value}
      list={GENDERS}
      handleRadioClick={chooseGender}
    />
  );
}
