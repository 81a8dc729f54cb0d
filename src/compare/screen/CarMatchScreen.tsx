/*
 * Fetches the two cars named by the route parameters and shows them as a scrollable list of
 * comparison sections, with a button below for asking their owners. The loaded `pair` feeds the
 * sections, and also `useAskOwners`, which holds the state of the question sheet. The button opens
 * that sheet for a logged-in user and the login for anyone else. On opening, the screen also
 * decides whether the picked cars are to be removed from the store when it closes.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { Platform, StyleSheet, View } from 'react-native';

import { handleSelectionDataResetAction } from '@/cars/selectionListSlice';
import { sendLogEvent } from '@/core/analytics/eventLog';
import { logAction } from '@/core/analytics/logAction';
import { isWeb } from '@/core/config/platformFlags';
import { getOpenScreens, openLogin } from '@/core/navigation/navigation';
import { CAR_MATCH, COMMUNITY_WRITE } from '@/core/navigation/routeNames';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { getStore, useAppDispatch } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { clipOverflow } from '@/ui/layout/clipped';
import { LoadFailure } from '@/ui/layout/LoadFailure';
import { BottomPopup } from '@/ui/modals/BottomPopup';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';
import { ScrollToTopScrollView } from '@/ui/scroll/ScrollToTopScrollView';
import { Typography } from '@/ui/text/Typography';

import { isHighEnd } from '../compareValues';
import { useFetchComparison } from '../comparisonQueries';
import type { ComparedIds } from '../comparisonRecord';
import { AskOwnersSheet } from './AskOwnersSheet';
import { useAskOwners } from './useAskOwners';
import { CarMatchDoorContactRisk } from '../doorContact/CarMatchDoorContactRisk';
import { Measure } from '../measure/Measure';
import { CarMatchImage } from '../photos/CarMatchImage';
import { CarMatchColors } from '../sections/CarMatchColors';
import { CarMatchDefaultSpec } from '../sections/CarMatchDefaultSpec';
import { CarMatchMaintainPrice } from '../sections/CarMatchMaintainPrice';
import { CarMatchOption } from '../sections/CarMatchOption';
import { CarMatchPrice } from '../sections/CarMatchPrice';
import { CarMatchUp } from '../sections/CarMatchUp';
import { CarMatchChargeInfo, CarMatchDrivingDistance } from '../sections/electricSections';

/**
 * Serves as both the button label and the logged text, so a new wording also changes what is
 * logged.
 */
const ASK_OWNERS = '오너들에게 물어보기';

/** True if the user has picked these two cars in the car pickers, which store them in `carComparisonData`. */
function hasUserPickedPair({ firstCompareId, secondCompareId }: ComparedIds): boolean {
  // Reads the store once, without subscribing to it. The empty object keeps the destructuring from
  // throwing when no cars are stored.
  const { carOne, carTwo } = getStore().getState().selectionList.carComparisonData ?? {};
  // The post editor uses the same field for the two cars of a vote. While it is open, the cars belong to the vote.
  const isEditorOpen = getOpenScreens().some(({ name }) => name === COMMUNITY_WRITE);
  // The order counts: picks 10 and 20 match a comparison of 10 with 20, but not one of 20 with 10.
  return !isEditorOpen && carOne?.gradeId === firstCompareId && carTwo?.gradeId === secondCompareId;
}

/** Compares two cars, section by section. A button at the bottom asks the owners of these cars. */
export default function CarMatchScreen() {
  const dispatch = useAppDispatch();
  const isLoggedIn = useIsLoggedIn();
  const ids = useRouteParams<'CarMatch'>();
  const { pair, isLoading, retry } = useFetchComparison(ids);
  const askOwners = useAskOwners(ids, pair);
  // Stays 0 until the first layout. The popup height derives from it: a 700 high screen gives 732
  // on iOS and 700 elsewhere.
  const [height, setHeight] = useState(0);
  useLoadingOverlay(isLoading);

  // As an effect event, this reads the current ids without being a dependency. If the effect
  // depended on `ids`, a change of cars would run its cleanup and reset the picks while the screen
  // is still open.
  const isPickedPair = useEffectEvent(() => hasUserPickedPair(ids));
  useEffect(() => {
    sendLogEvent({ braze: 'view_vs_result' });
    // The check runs when the effect starts, not when the user leaves. For a pair that wasn't
    // picked, no cleanup is registered and the stored cars stay.
    if (!isPickedPair()) return undefined;
    // When the user leaves the comparison, remove the picked cars from the store.
    return () => void dispatch(handleSelectionDataResetAction('carComparisonData'));
  }, [dispatch]);

  // The tap is logged before the login check, so taps by logged-out users count too. The login
  // receives the route and both ids, under the names `carOne` and `carTwo`.
  function openQuestionOrLogin(): void {
    logAction('vs_car_result_floating_click', ASK_OWNERS);
    if (isLoggedIn) askOwners.open();
    else openLogin({ routeName: CAR_MATCH, carOne: ids.firstCompareId, carTwo: ids.secondCompareId });
  }

  // A loaded pair stays visible even while `isLoading` is true, and the failure view needs both no
  // pair and no running load. The popup is outside the `pair` condition, so an open question
  // doesn't vanish with the sections. Its `key` is the question count: going from 1 to 2 mounts a
  // fresh sheet, without local state from the previous question. The door contact section is left
  // out on the web, and also if just one of the cars is high-end.
  return (
    <View style={styles.screen} onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}>
      {pair && (
        <>
          <View style={styles.page}>
            <ScrollToTopScrollView isFromVS contentContainerStyle={styles.sections}>
              <CarMatchUp pair={pair} />
              <Measure pair={pair} />
              <CarMatchPrice pair={pair} />
              <CarMatchMaintainPrice pair={pair} />
              <CarMatchImage pair={pair} />
              <CarMatchDefaultSpec pair={pair} />
              <CarMatchDrivingDistance pair={pair} />
              <CarMatchChargeInfo pair={pair} />
              <CarMatchColors pair={pair} />
              <CarMatchOption pair={pair} />
              {!isWeb && !pair.some(isHighEnd) && <CarMatchDoorContactRisk pair={pair} isFocusIn />}
            </ScrollToTopScrollView>
          </View>
          <EventButton style={styles.askBar} onPress={openQuestionOrLogin}>
            <Typography.L16 isBold color={Colors.base.white}>
              {ASK_OWNERS}
            </Typography.L16>
          </EventButton>
        </>
      )}
      {!pair && !isLoading && <LoadFailure text="비교할 차량을 불러오지 못했습니다." onRetry={retry} />}
      <BottomPopup
        isShow={askOwners.isShown}
        popupHeight={height + (Platform.OS === 'ios' ? 32 : 0)}
        handleClose={askOwners.close}
      >
        <AskOwnersSheet
          key={askOwners.question.count}
          question={askOwners.question}
          isSending={askOwners.isSending}
          onChange={askOwners.handleInput}
          onSubmit={askOwners.submit}
          handleClose={askOwners.close}
        >
          {askOwners.discardDialog}
        </AskOwnersSheet>
      </BottomPopup>
    </View>
  );
}

/**
 * `page` takes the height that the 50 high `askBar` leaves, so the bar stays below the scrolling
 * sections instead of covering them.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.base.white },
  page: { ...clipOverflow, flex: 1 },
  sections: { paddingBottom: 0 },
  askBar: {
    height: 50,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.primary.red_kavrin,
  },
});
