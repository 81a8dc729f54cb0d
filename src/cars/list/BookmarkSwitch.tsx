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
 * The functions of all mounted bookmark buttons that update a button after a tap. A tap calls all of them, because
 * the same car may be in several lists.
 */
const tapListeners = new Set<(tappedGradeId: number, isNowOn: boolean) => void>();

/**
 * The button that removes the bookmark of a car in a list. The car stays in the list, so that the user can add the
 * bookmark again.
 */
export default function BookmarkSwitch({ car }: { car: CarListItem }) {
  const gradeId = car.id_cargrade;
  const [isOn, setIsOn] = useState(!car.isBookmarkRemoved);

  // The list is refetched when its screen is focused, because the bookmark may have changed on the car's page. If the
  // user taps the button during the refetch, the response may be older than the tap. So the button ignores the
  // response.
  const wasTappedSinceFocus = useRef(false);
  useOnFocusOrForeground(() => {
    wasTappedSinceFocus.current = false;
  });
  useEffect(() => {
    if (!wasTappedSinceFocus.current) setIsOn(!car.isBookmarkRemoved);
    /** Updates this button if the tapped bookmark is that of its car. */
    const updateIfSameCar = (tappedGradeId: number, isNowOn: boolean) => {
      if (tappedGradeId !== car.id_cargrade) return;
      wasTappedSinceFocus.current = true;
      setIsOn(isNowOn);
    };
    tapListeners.add(updateIfSameCar);
    // The server may not have answered an earlier tap yet. This shows the tap on the new button, too.
    restoreUnconfirmedSwitches();
    return () => void tapListeners.delete(updateIfSameCar);
  }, [car]);

  /**
   * Adds or removes the bookmark. All buttons for this car show the new value at once, before the server has answered.
   */
  function toggleBookmark(): void {
    const willBeOn = !isOn;
    showAndSendSwitchChange({
      switchId: `bookmark ${gradeId}`,
      previousValue: isOn,
      newValue: willBeOn,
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
