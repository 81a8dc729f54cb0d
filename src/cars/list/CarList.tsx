import { Fragment, memo, useDeferredValue } from 'react';
import { View } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { navigate } from '@/core/navigation/navigation';
import { CAR_DETAIL } from '@/core/navigation/routeNames';

import { CarListRow, type CarListFlags } from './CarListRow';
import { RankDivider } from './ranks';
import type { CarListItem } from './types';

const DIVIDED_AFTER: readonly number[] = [9, 19];
/** More than the highest phone shows. */
const FIRST_ROWS = 8;

type Props = CarListFlags & {
  list?: readonly CarListItem[] | null;
  from?: string;
  /** Name and action of the event that a tap on a row sends. It needs both. */
  eventCategory?: string;
  eventAction?: string;
};

/** Grades one below the other. It neither loads nor scrolls: that, and an empty list's text, is up to its host. */
export const CarList = memo(function CarList({
  list,
  from = '',
  eventCategory,
  eventAction,
  ...flags
}: Props) {
  // The rows that fill the screen stand there before the work on those below begins.
  const hasAllRows = useDeferredValue(true, false);
  const rows = hasAllRows ? list : list?.slice(0, FIRST_ROWS);

  function openCar(id: number): void {
    navigate(CAR_DETAIL, { id, from });
    if (eventCategory && eventAction) {
      logAction(eventCategory, eventAction);
    }
  }

  return (
    <View role="list">
      {rows?.map((item, index) => (
        <Fragment key={item.id_cargrade}>
          <CarListRow {...flags} item={item} index={index} onPress={openCar} />
          {flags.isRankingBlock && DIVIDED_AFTER.includes(index) && <RankDivider index={index} />}
        </Fragment>
      ))}
    </View>
  );
});
