import { useEffect, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { showAndSendSwitchTap, showPendingTapsAgain } from '@/core/api/sendSwitch';
import { useOnFocusOrForeground } from '@/core/navigation/useOnFocusOrForeground';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { createRefusalMessage, showFailure } from '@/ui/overlays/showFailure';

import { requestCarGradePush } from '../carApi';
import type { CarListItem } from './types';

/**
 * Each bookmark button adds a function that shows its new value after a tap. A tap calls the functions of all buttons,
 * because a car may be in several lists. The tapped button itself may have unmounted before the request ends.
 */
const tapListeners = new Set<(tappedGradeId: number, isNowOn: boolean) => void>();

/** The button that removes a bookmark. The car stays in the list, so that the user can add the bookmark again. */
export default function BookmarkSwitch({ car }: { car: CarListItem }) {
  const gradeId = car.id_cargrade;
  const [isOn, setIsOn] = useState(!car.isBookmarkRemoved);

  // The bookmark may also change on the car's page, so the list is refetched when its screen is focused again. If the
  // user taps this button meanwhile, the tap counts, because the response may be older.
  const wasTappedSinceFocus = useRef(false);
  useOnFocusOrForeground(() => {
    wasTappedSinceFocus.current = false;
  });
  useEffect(() => {
    if (!wasTappedSinceFocus.current) setIsOn(!car.isBookmarkRemoved);
    const showTap = (tappedGradeId: number, isNowOn: boolean) => {
      if (tappedGradeId !== car.id_cargrade) return;
      wasTappedSinceFocus.current = true;
      setIsOn(isNowOn);
    };
    tapListeners.add(showTap);
    showPendingTapsAgain();
    return () => void tapListeners.delete(showTap);
  }, [car]);

  /** Shows the new value at once, and sends it to the server. */
  function toggleBookmark(): void {
    const willBeOn = !isOn;
    showAndSendSwitchTap({
      switchId: `bookmark ${gradeId}`,
      previousValue: isOn,
      newValue: willBeOn,
      show: (isNowOn) => tapListeners.forEach((showTap) => showTap(gradeId, isNowOn)),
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
