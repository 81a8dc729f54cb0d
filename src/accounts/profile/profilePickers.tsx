import { BUY_COUNT, RESIDENCE_LIST } from '../profileLabels';
import { ChoiceSheet } from './ChoiceSheet';
import { useProfileForm } from './useProfileForm';

const OLDEST_BIRTH_YEAR = 1920;

/** Lists the birth years that a member can choose, the latest first. */
function listBirthYears() {
  // Members must be at least 14. Of the people who were born 14 calendar years ago, some are still 13.
  const latestYear = new Date().getFullYear() - 15;
  return Array.from({ length: latestYear - OLDEST_BIRTH_YEAR + 1 }, (_, index) => ({
    label: String(latestYear - index),
  }));
}

const RESIDENCES = Object.entries(RESIDENCE_LIST).map(([value, label]) => ({ value, label }));
// The server stores -1 for a member who has not bought a car yet.
const BUY_COUNTS = BUY_COUNT.map((label, count) => ({ value: count || -1, label }));

type BirthYearProps = {
  handleBirthClose: () => void;
  /** True if a member edits the account, and false during the sign-up. */
  isModify?: boolean;
};

export function BirthYearPicker({ handleBirthClose, isModify = false }: BirthYearProps) {
  const { form, change } = useProfileForm(isModify);
  return (
    <ChoiceSheet
      title="출생 연도"
      rows={listBirthYears()}
      selectedLabel={form.birth.value}
      onChoose={({ label }) => change({ birth: { value: label } })}
      onClose={handleBirthClose}
    />
  );
}

export function ResidencePicker({ handleResidenceClose }: { handleResidenceClose: () => void }) {
  const { form, change } = useProfileForm();
  return (
    <ChoiceSheet
      title="거주 지역"
      rows={RESIDENCES}
      selectedLabel={form.residence.label}
      onChoose={(residence) => change({ residence })}
      onClose={handleResidenceClose}
    />
  );
}

export function BuyCountPicker({ handleBuyCountClose }: { handleBuyCountClose: () => void }) {
  const { form, change } = useProfileForm();
  return (
    <ChoiceSheet
      title="차량 구매 경험"
      rows={BUY_COUNTS}
      selectedLabel={form.buyCount.label}
      onChoose={(buyCount) => change({ buyCount })}
      onClose={handleBuyCountClose}
    />
  );
}
