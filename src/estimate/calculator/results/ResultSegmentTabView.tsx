import type { ComponentProps, ReactNode } from 'react';
import { View } from 'react-native';

import { SegmentedControl } from '@/ui/tabs/SegmentedControl';

type Props = Omit<ComponentProps<typeof SegmentedControl>, 'margin'> & {
  renderScene: (index: number) => ReactNode;
};

/** The horizontal padding of `TabBody`. `SegmentedControl` extends over it, to be as wide as the screen. */
const MARGIN = 20;

/** Tabs inside a tab of the calculator. They can't be swiped, because a swipe changes the calculator's tab. */
export const ResultSegmentTabView = ({ renderScene, ...bar }: Props) => (
  <>
    <View style={{ marginHorizontal: -MARGIN }}>
      <SegmentedControl {...bar} margin={MARGIN} />
    </View>
    {renderScene(bar.currentIndex)}
  </>
);
