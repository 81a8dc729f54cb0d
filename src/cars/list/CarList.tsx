import { Fragment, memo } from 'react';
import { View } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { navigate } from '@/core/navigation/navigation';
import { CAR_DETAIL } from '@/core/navigation/routeNames';
import { LongList } from '@/ui/lists/LongList';

import { CarListRow, type CarListFlags } from './CarListRow';
import { RankDivider } from './ranks';
import type { CarListItem } from './types';

const DIVIDED_AFTER: readonly number[] = [9, 19];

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
  function openCar(id: number): void {
    navigate(CAR_DETAIL, { id, from });
    if (eventCategory && eventAction) {
      logAction(eventCategory, eventAction);
    }
  }

  return (
    <View role="list">
      <LongList
        rows={list?.map((item, index) => (
          <Fragment key={item.id_cargrade}>
            <CarListRow {...flags} item={item} index={index} onPress={openCar} />
            {flags.isRankingBlock && DIVIDED_AFTER.includes(index) && <RankDivider index={index} />}
          </Fragment>
        ))}
      />
    </View>
  );
});
