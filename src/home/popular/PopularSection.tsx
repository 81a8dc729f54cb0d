/*
 * Draws the tabs, the selected tab's cars and one button below them. The selected index is kept
 * here and decides which tab's `moreText` and `onMorePress` the button uses. Callers put their
 * logging and navigation into the callbacks of each tab.
 */
import { useState, type ComponentProps } from 'react';

import { CarList } from '@/cars/list/CarList';
import { Colors } from '@/core/theme';
import { FullWidthButton } from '@/ui/buttons/FullWidthButton';
import { TitledSection } from '@/ui/layout/TitledSection';
import { PlainTopTabView } from '@/ui/tabs/TopTabView';

import { CarListNotice } from './ListNotice';

export type PopularTab = {
  key: string;
  title: string;
  /**
   * `list` may be missing or empty. The tab then shows a notice, while the button stays.
   */
  cars: ComponentProps<typeof CarList>;
  moreText: string;
  onSelect: () => void;
  onMorePress: () => void;
};

type Props = { title: string; marginBottom: number; tabs: PopularTab[] };

/** A section with tabs. Each tab shows a few popular cars, and a button that opens the full list. */
export function PopularSection({ title, marginBottom, tabs }: Props) {
  const [index, setIndex] = useState(0);

  // `onSelect` runs when the tab changes, not for the first tab that is shown at the start.
  function selectTab(next: number): void {
    tabs[next]?.onSelect();
    setIndex(next);
  }

  return (
    <TitledSection title={title} titleMarginBottom={14} marginBottom={marginBottom}>
      <PlainTopTabView
        isPadding
        fontSize="small"
        routes={tabs}
        currentIndex={index}
        onIndexChange={selectTab}
        renderScene={({ route: { cars } }) =>
          cars.list?.length ? <CarList isRankingTag {...cars} /> : <CarListNotice />
        }
      />
      <FullWidthButton
        text={tabs[index]?.moreText}
        color={Colors.base.black}
        backgroundColor={Colors.base.grey100}
        onPress={() => tabs[index]?.onMorePress()}
      />
    </TitledSection>
  );
}
