import type { ComponentProps, ReactNode } from 'react';
import { View } from 'react-native';

import { SegmentedControl } from '@/ui/tabs/SegmentedControl';

type Props = Omit<ComponentProps<typeof SegmentedControl>, 'margin'> & {
  renderScene: (index: number) => ReactNode;
};

/**
 * The horizontal padding of `TabBody`. A negative margin removes it, because `SegmentedControl` must be as wide as the
 * screen. `SegmentedControl` then adds the same margin inside.
 */
const MARGIN = 20;

/** A page below a segmented control. The page can't be swiped, because a swipe changes the tab of the calculator. */
export const ResultSegmentTabView = ({ renderScene, ...bar }: Props) => (
  <>
    <View style={{ marginHorizontal: -MARGIN }}>
      <SegmentedControl {...bar} margin={MARGIN} />
    </View>
    {renderScene(bar.currentIndex)}
  </>
);
