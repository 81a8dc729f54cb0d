import { Fragment, memo } from 'react';
import { View } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { navigate } from '@/core/navigation/navigation';
import { CAR_DETAIL } from '@/core/navigation/routeNames';
import { LongList } from '@/ui/lists/LongList';

import { CarListRow, type CarListFlags } from './CarListRow';
import { RankDivider } from './ranks';
import type { CarListItem } from './types';

/** The indexes of the rows that are followed by a divider in a ranking. */
const DIVIDER_INDEXES: readonly number[] = [9, 19];

type Props = CarListFlags & {
  list?: readonly CarListItem[] | null;
  from?: string;
  /** The name and the action of the analytics event for a tap on a row. Without both, no event is sent. */
  eventCategory?: string;
  eventAction?: string;
};

/** A list of cars. The parent loads the cars, makes the list scroll, and shows a text if there are none. */
export const CarList = memo(function CarList({
  list,
  from = '',
  eventCategory,
  eventAction,
  ...flags
}: Props) {
  function openCar(gradeId: number): void {
    navigate(CAR_DETAIL, { id: gradeId, from });
    if (eventCategory && eventAction) logAction(eventCategory, eventAction);
  }

  return (
    <View role="list">
      <LongList
        rows={list?.map((item, index) => (
          <Fragment key={item.id_cargrade}>
            <CarListRow {...flags} item={item} index={index} onPress={openCar} />
            {flags.isRankingBlock && DIVIDER_INDEXES.includes(index) && <RankDivider index={index} />}
          </Fragment>
        ))}
      />
    </View>
  );
});
