import { NO_DATA } from '../compareValues';
import { CompareRow, MARK_HIGHER, type CompareRowProps } from './CompareRow';

type Props = CompareRowProps & { unit: string; firstCount?: number; secondCount?: number };

/** How many of something each car has. A count of 0 is shown and compared; a missing one reads "정보없음". */
export const CountRow = ({ unit, firstCount, secondCount, ...row }: Props) => (
  <CompareRow
    {...row}
    {...MARK_HIGHER}
    firstValue={String(firstCount ?? NO_DATA)}
    secondValue={String(secondCount ?? NO_DATA)}
    {...(firstCount === undefined ? { firstDisabled: true } : { firstValueUnit: unit })}
    {...(secondCount === undefined ? { secondDisabled: true } : { secondValueUnit: unit })}
  />
);
