import { useEffect, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { sendSwitch, reapplyPendingTaps } from '@/core/api/sendSwitch';
import { useOnFocusOrForeground } from '@/core/navigation/useOnFocusOrForeground';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { serverMessageOr, showFailure } from '@/ui/overlays/showFailure';

import { requestCarGradePush } from '../carApi';
import type { CarListItem } from './types';

/** A car may stand in several lists, and a tap that is still being sent may come from an earlier visit to one. */
const switches = new Set<(tappedId: number, isOn: boolean) => void>();

/** For a bookmarked car. Its row stays when the bookmark is switched off, so that the user can take that back. */
export default function BookmarkSwitch({ car }: { car: CarListItem }) {
  const gradeId = car.id_cargrade;
  const [isOn, setIsOn] = useState(!car.isBookmarkRemoved);

  // On the car's page it may have been switched too. A list that was asked for on the way back knows, but for later taps.
  const isTapped = useRef(false);
  useOnFocusOrForeground(() => {
    isTapped.current = false;
  });
  useEffect(() => {
    if (!isTapped.current) setIsOn(!car.isBookmarkRemoved);
    const follow = (tappedId: number, isNowOn: boolean) => {
      if (tappedId !== car.id_cargrade) return;
      isTapped.current = true;
      setIsOn(isNowOn);
    };
    switches.add(follow);
    reapplyPendingTaps();
    return () => void switches.delete(follow);
  }, [car]);

  function toggle(): void {
    const wanted = !isOn;
    sendSwitch({
      switchId: `bookmark ${gradeId}`,
      previousValue: isOn,
      newValue: wanted,
      show: (isNowOn) => switches.forEach((follow) => follow(gradeId, isNowOn)),
      request: () => requestCarGradePush({ carGradeId: gradeId, body: { is_push: wanted } }),
    }).catch((failure: unknown) => showFailure(failure, serverMessageOr('에러가 발생했습니다.')));
    logAction(wanted ? 'home_bookmark_save_click' : 'home_bookmark_unsave_click', gradeId);
  }

  return (
    <EventButton aria-label={isOn ? '북마크 해제' : '북마크 저장'} style={styles.button} onPress={toggle}>
      <Icon name={isOn ? 'bookmark_active' : 'bookmark_inactive'} size={20} />
    </EventButton>
  );
}

const styles = StyleSheet.create({
  button: { position: 'absolute', top: 21, right: -14, width: 35, height: 35 },
});
