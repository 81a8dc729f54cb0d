import { useEffect, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { showAndSendSwitchChange, restoreUnconfirmedSwitches } from '@/core/api/sendSwitch';
import { useOnFocusOrForeground } from '@/core/navigation/useOnFocusOrForeground';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { createRefusalMessage, showFailure } from '@/ui/overlays/showFailure';

import { requestCarGradePush } from '../carApi';
import type { CarListItem } from './types';

/**
 * One function for each bookmark button. A tap on one button calls all of them, because the same car may be in several
 * lists: all buttons of that car then show the new value.
 */
const tapListeners = new Set<(tappedGradeId: number, isNowOn: boolean) => void>();

/** The button in a list of cars that removes the bookmark of a car, or adds it again. */
export default function BookmarkSwitch({ car }: { car: CarListItem }) {
  const gradeId = car.id_cargrade;
  const [isOn, setIsOn] = useState(!car.isBookmarkRemoved);

  // The list is refetched when the screen is focused. If the user taps the button during the refetch, ignore the
  // response: it may still contain the old value.
  const wasTappedSinceFocus = useRef(false);
  useOnFocusOrForeground(() => {
    wasTappedSinceFocus.current = false;
  });
  useEffect(() => {
    if (!wasTappedSinceFocus.current) setIsOn(!car.isBookmarkRemoved);
    // Called when the user taps the bookmark button of any car.
    const updateIfSameCar = (tappedGradeId: number, isNowOn: boolean) => {
      if (tappedGradeId !== car.id_cargrade) return;
      wasTappedSinceFocus.current = true;
      setIsOn(isNowOn);
    };
    tapListeners.add(updateIfSameCar);
    // Until the server has confirmed a tap, `car` may contain the old value. Show the new value again.
    restoreUnconfirmedSwitches();
    return () => void tapListeners.delete(updateIfSameCar);
  }, [car]);

  function toggleBookmark(): void {
    const willBeOn = !isOn;
    showAndSendSwitchChange({
      switchId: `bookmark ${gradeId}`,
      previousValue: isOn,
      newValue: willBeOn,
      // Called at once with the new value. If the request fails, called again with the previous value.
      show: (isNowOn) => tapListeners.forEach((updateIfSameCar) => updateIfSameCar(gradeId, isNowOn)),
      request: () => requestCarGradePush({ carGradeId: gradeId, body: { is_push: willBeOn } }),
    }).catch((failure: unknown) => showFailure(failure, createRefusalMessage('에러가 발생했습니다.')));
    logAction(willBeOn ? 'home_bookmark_save_click' : 'home_bookmark_unsave_click', gradeId);
  }

  return (
    <EventButton
      aria-label={isOn ? '북마크 해제' : '북마크 저장'}
      style={styles.button}
      onPress={toggleBookmark}
    >
      <Icon name={isOn ? 'bookmark_active' : 'bookmark_inactive'} size={20} />
    </EventButton>
  );
}

const styles = StyleSheet.create({
  button: { position: 'absolute', top: 21, right: -14, width: 35, height: 35 },
});
