import { Fragment, useState, type ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { airbridgeEvent } from '@/core/analytics/eventLog';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { clipped } from '@/ui/layout/clipped';
import { SectionDivider } from '@/ui/layout/SectionDivider';
import { Typography } from '@/ui/text/Typography';

import { getConditionGroups } from '../getConditions';
import { SEARCH_EVENTS, type SearchType } from '../searchEvents';
import type { Condition, FilterKey } from '../types';
import { FilterSection } from './FilterSection';

type Props = {
  searchType: SearchType;
  filterKey: FilterKey;
  /** Stands above the first section. */
  lead?: ReactNode;
  onDetailOpen: () => void;
  /** The result bar. */
  children: ReactNode;
};

/** A section for each condition of a filter. Those of the detail, once opened, stay. */
export function FilterForm({ searchType, filterKey, lead, onDetailOpen, children }: Props) {
  const [isDetailOpen, setIsDetailOpen] = useState(false);
  const [basic, ...details] = getConditionGroups(filterKey);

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
          {lead}
          {basic?.map(renderSection)}
        </View>
        {isDetailOpen ? (
          details.map((group, index) => (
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
            style={styles.detail}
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
  // The result bar waits below the edge.
  screen: { ...clipped, flex: 1 },
  content: { paddingBottom: 60 },
  group: { paddingVertical: 30, paddingHorizontal: 20, gap: 36 },
  detail: {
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
