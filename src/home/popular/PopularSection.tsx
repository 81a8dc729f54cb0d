import { useState, type ComponentProps } from 'react';
import { View } from 'react-native';

import { CarList } from '@/cars/list/CarList';
import { Colors } from '@/core/theme';
import { FullWidthButton } from '@/ui/buttons/FullWidthButton';
import { TitledSection } from '@/ui/layout/TitledSection';
import { PlainTopTabView } from '@/ui/tabs/TopTabView';

import { ListNotice } from './ListNotice';

const TAB_HEIGHT = 40;

export type PopularTab = {
  key: string;
  title: string;
  cars: ComponentProps<typeof CarList>;
  moreText: string;
  onSelect: () => void;
  onMorePress: () => void;
};

type Props = { title: string; marginBottom: number; tabs: PopularTab[] };

/** A short ranking under each tab, and a button to the whole ranking of the shown one. */
export function PopularSection({ title, marginBottom, tabs }: Props) {
  const [index, setIndex] = useState(0);
  // A phone's pager takes no height from its pages. That of the tallest keeps the button in its place.
  const [pageHeights, setPageHeights] = useState<Record<string, number>>({});
  const pageHeight = Math.max(0, ...Object.values(pageHeights));

  function select(next: number): void {
    tabs[next]?.onSelect();
    setIndex(next);
  }

  return (
    <TitledSection title={title} titleMarginBottom={14} marginBottom={marginBottom}>
      <View style={{ minHeight: TAB_HEIGHT + pageHeight }}>
        <PlainTopTabView
          isPadding
          fontSize="small"
          tabHeight={TAB_HEIGHT}
          routes={tabs}
          currentIndex={index}
          onIndexChange={select}
          renderScene={({ route: { key, cars } }) => (
            <View
              onLayout={({ nativeEvent: { layout } }) =>
                setPageHeights((heights) => ({ ...heights, [key]: layout.height }))
              }
            >
              {cars.list?.length ? <CarList isRankingTag {...cars} /> : <ListNotice />}
            </View>
          )}
        />
      </View>
      <FullWidthButton
        text={tabs[index]?.moreText}
        color={Colors.base.black}
        backgroundColor={Colors.base.grey100}
        onPress={() => tabs[index]?.onMorePress()}
      />
    </TitledSection>
  );
}
