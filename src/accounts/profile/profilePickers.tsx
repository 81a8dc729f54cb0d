import { BUY_COUNT, RESIDENCE_LIST } from '../profileLabels';
import { ChoiceSheet } from './ChoiceSheet';
import { useProfileForm } from './useProfileForm';

const OLDEST_BIRTH_YEAR = 1920;

/** Members must be 14. Of those born 14 years ago some are not yet, so the list begins a year earlier. */
function listBirthYears() {
  const youngest = new Date().getFullYear() - 15;
  return Array.from({ length: youngest - OLDEST_BIRTH_YEAR + 1 }, (_, index) => ({
    label: String(youngest - index),
  }));
}

const RESIDENCES = Object.entries(RESIDENCE_LIST).map(([value, label]) => ({ value, label }));
const BUY_COUNTS = BUY_COUNT.map((label, count) => ({ value: count || -1, label }));

type BirthYearProps = { handleBirthClose: () => void; isModify?: boolean };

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
