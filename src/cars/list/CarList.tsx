import { Fragment, memo, useDeferredValue, useState } from 'react';
import { View } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { sendSwitch } from '@/core/api/sending';
import { navigate } from '@/core/navigation/navigation';
import { CAR_DETAIL } from '@/core/navigation/routeNames';
import { serverWordsOr, tellFailure } from '@/ui/overlays/tellFailure';

import { fetchBookmarkedCarData, requestCarGradePush } from '../carApi';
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
  // A row whose bookmark is switched off stays, so that the user can take that back.
  const [switchedOff, setSwitchedOff] = useState<Record<number, boolean>>({});

  // The rows that fill the screen stand there before the work on those below begins.
  const hasAllRows = useDeferredValue(true, false);
  const rows = hasAllRows ? list : list?.slice(0, FIRST_ROWS);

  function openCar(id: number): void {
    navigate(CAR_DETAIL, { id, from });
    if (eventCategory && eventAction) {
      logAction(eventCategory, eventAction);
    }
  }

  function changeBookmark(carGradeId: number, isBookmarked: boolean): void {
    sendSwitch({
      thing: `bookmark ${carGradeId}`,
      before: !isBookmarked,
      wanted: isBookmarked,
      show: (isOn) => setSwitchedOff((marks) => ({ ...marks, [carGradeId]: !isOn })),
      request: () => requestCarGradePush({ carGradeId, body: { is_push: isBookmarked } }),
      isDone: async () =>
        (await fetchBookmarkedCarData()).some((car) => car.id_cargrade === carGradeId) === isBookmarked,
    }).catch((failure: unknown) => tellFailure(failure, serverWordsOr('에러가 발생했습니다.')));
    logAction(isBookmarked ? 'home_bookmark_save_click' : 'home_bookmark_unsave_click', carGradeId);
  }

  return (
    <View role="list">
      {rows?.map((item, index) => (
        <Fragment key={item.id_cargrade}>
          <CarListRow
            {...flags}
            item={item}
            index={index}
            isBookmarkOff={Boolean(switchedOff[item.id_cargrade])}
            onPress={openCar}
            onBookmarkChange={changeBookmark}
          />
          {flags.isRankingBlock && DIVIDED_AFTER.includes(index) && <RankDivider index={index} />}
        </Fragment>
      ))}
    </View>
  );
});
