import type { ComponentProps, ReactNode } from 'react';
import { View } from 'react-native';

import { SegmentedControl } from '@/ui/tabs/SegmentedControl';

type Props = Omit<ComponentProps<typeof SegmentedControl>, 'margin'> & {
  renderScene: (index: number) => ReactNode;
};

/** That of the tab's body. The bar measures its segments from the screen's edges. */
const MARGIN = 20;

/** Pages under a row of pills. They cannot be swiped: that gesture belongs to the calculator's own tabs. */
export const ResultSegmentTabView = ({ renderScene, ...bar }: Props) => (
  <>
    <View style={{ marginHorizontal: -MARGIN }}>
      <SegmentedControl {...bar} margin={MARGIN} />
    </View>
    {renderScene(bar.currentIndex)}
  </>
);
