import { NO_DATA } from '../compareValues';
import { CompareRow, MARK_HIGHER_VALUE, type CompareRowProps } from './CompareRow';

type Props = CompareRowProps & { unit: string; firstCount?: number; secondCount?: number };

/** A row with a number for each car, for example of its options. An undefined number is shown as "정보없음" (no data). */
export const CountRow = ({ unit, firstCount, secondCount, ...row }: Props) => (
  <CompareRow
    {...row}
    {...MARK_HIGHER_VALUE}
    firstValue={String(firstCount ?? NO_DATA)}
    secondValue={String(secondCount ?? NO_DATA)}
    {...(firstCount === undefined ? { firstDisabled: true } : { firstValueUnit: unit })}
    {...(secondCount === undefined ? { secondDisabled: true } : { secondValueUnit: unit })}
  />
);
