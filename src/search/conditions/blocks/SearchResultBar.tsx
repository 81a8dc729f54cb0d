import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { isWeb } from '@/core/config/platformFlags';
import { navigate } from '@/core/navigation/navigation';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { Icon } from '@/ui/icons/Icon';
import { Typography } from '@/ui/text/Typography';

import { SEARCH_EVENTS, type ConditionEventData, type SearchType } from '../searchEvents';

const HEIGHT = 58;

type Props = {
  isSelected?: boolean;
  searchType: SearchType;
  /** The number of cars that match the filter. Undefined after a failed search. */
  totalNum: number | undefined;
  /** Set after a failed search. The button for the results then repeats the search instead. */
  retrySearch: (() => void) | undefined;
  target: 'NonElectricSearchResult' | 'ElectricSearchResult';
  resultDataForAirbridge?: ConditionEventData[];
  handleResetPress: () => void;
};

/**
 * The bar at the bottom of a filter. Its buttons reset the filter, and open the results. The bar is hidden until the
 * user sets a condition.
 */
export function SearchResultBar({
  isSelected = false,
  searchType,
  totalNum,
  retrySearch,
  target,
  resultDataForAirbridge = [],
  handleResetPress,
}: Props) {
  const [offset] = useState(() => new Animated.Value(isSelected ? HEIGHT : 0));
  const isEnabled = Boolean(totalNum || retrySearch);

  useEffect(() => {
    offset.setValue(isSelected ? HEIGHT : 0);
    const slide = Animated.timing(offset, {
      toValue: isSelected ? 0 : HEIGHT,
      duration: 200,
      easing: Easing.bezier(0.33, 1, 0.68, 1),
      useNativeDriver: !isWeb,
    });
    slide.start();
    return () => slide.stop();
  }, [isSelected, offset]);

  /** Opens the result screen, and sends the conditions of the filter to analytics. */
  function openResultScreen(): void {
    const { click, filterClick } = SEARCH_EVENTS[searchType];
    sendLogEvent({ airbridge: filterClick }, { airbridge: resultDataForAirbridge });
    sendLogEvent(
      { airbridge: click, braze: 'search_condition_click' },
      { airbridge: { action: `${searchType} 모델보기` }, braze: { created: new Date().toISOString() } },
    );
    navigate(target, { from: 'condition_search' });
  }

  return (
    <Animated.View
      aria-hidden={!isSelected}
      // Without `inert`, the tab key could focus a button of the hidden bar. The browser would then scroll the bar into
      // view.
      {...(isWeb && { inert: !isSelected })}
      style={[styles.bar, { transform: [{ translateY: offset }] }]}
    >
      <EventButton hitSlop={hitSlop10} style={styles.resetButton} onPress={handleResetPress}>
        <Icon name="reload" size={16} color={Colors.base.grey600} />
        <Typography.L12 isBold color={Colors.base.grey600}>
          선택 초기화
        </Typography.L12>
      </EventButton>
      <EventButton
        disabled={!isEnabled}
        style={[styles.showButton, !isEnabled && styles.disabled]}
        onPress={retrySearch ?? openResultScreen}
      >
        <Typography.L13
          isBold
          aria-live="polite"
          color={isEnabled ? Colors.primary.red_kavrin : Colors.base.white}
        >
          {`${totalNum ?? ''}대 모델보기`}
        </Typography.L13>
      </EventButton>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: HEIGHT,
    paddingHorizontal: 20,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    borderTopWidth: 1,
    borderTopColor: Colors.base.grey250,
    backgroundColor: Colors.base.white,
  },
  resetButton: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  showButton: {
    flex: 1,
    height: 34,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 4,
    backgroundColor: 'rgba(239, 51, 51, 0.15)',
  },
  disabled: { backgroundColor: Colors.base.grey400 },
});
