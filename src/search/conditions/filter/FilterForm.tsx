import { Fragment, useState, type ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { airbridgeEvent } from '@/core/analytics/eventLog';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { clipOverflow } from '@/ui/layout/clipped';
import { SectionDivider } from '@/ui/layout/SectionDivider';
import { Typography } from '@/ui/text/Typography';

import { getConditionGroups } from '../getConditions';
import { SEARCH_EVENTS, type SearchType } from '../searchEvents';
import type { Condition, FilterKey } from '../types';
import { FilterSection } from './FilterSection';

type Props = {
  searchType: SearchType;
  filterKey: FilterKey;
  /** A section that is shown above the conditions. */
  topSection?: ReactNode;
  /** Called when the user opens the detailed search. */
  onDetailOpen: () => void;
  /** The result bar. It covers the lower edge of the form. */
  children: ReactNode;
};

/**
 * The form of a filter, with a section for each condition. At first, it has only the basic conditions. A button adds
 * the conditions of the detailed search ("상세 검색").
 */
export function FilterForm({ searchType, filterKey, topSection, onDetailOpen, children }: Props) {
  const [isDetailOpen, setIsDetailOpen] = useState(false);
  const [basicConditions, ...detailGroups] = getConditionGroups(filterKey);

  function openDetail(): void {
    setIsDetailOpen(true);
    onDetailOpen();
  }

  const renderSection = (condition: Condition) => (
    <FilterSection key={condition.target} filterKey={filterKey} condition={condition} />
  );

  return (
    <View style={styles.screen}>
      <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.content}>
        <View style={styles.group}>
          {topSection}
          {basicConditions?.map(renderSection)}
        </View>
        {isDetailOpen ? (
          detailGroups.map((group, index) => (
            <Fragment key={index}>
              {index > 0 && <SectionDivider />}
              <View style={styles.group}>{group.map(renderSection)}</View>
            </Fragment>
          ))
        ) : (
          <EventButton
            events={[
              airbridgeEvent(SEARCH_EVENTS[searchType].detailClick, { action: `${searchType} 상세 검색` }),
            ]}
            style={styles.detailButton}
            onPress={openDetail}
          >
            <Typography.L13 isBold>상세 검색</Typography.L13>
            <Icon name="arrow_down" size={16} />
          </EventButton>
        )}
      </ScrollView>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  // Until the user sets a condition, the result bar stands below the lower edge of the screen. `clipOverflow` makes it
  // invisible.
  screen: { ...clipOverflow, flex: 1 },
  content: { paddingBottom: 60 },
  group: { paddingVertical: 30, paddingHorizontal: 20, gap: 36 },
  detailButton: {
    height: 42,
    marginHorizontal: 20,
    marginBottom: 16,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    borderRadius: 4,
    backgroundColor: Colors.base.grey150,
  },
});
