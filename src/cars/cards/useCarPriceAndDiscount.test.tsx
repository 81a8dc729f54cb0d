/*
 * Renders one chosen car both as a tag and in the comparison block, and waits until the two agree.
 * Each case starts from another known price, but the catalogue's answer must win.
 */
import { screen, waitFor } from '@testing-library/react-native';

import { renderOnRoute } from '@test/renderOnRoute';
import { runService } from '@test/service';

import { CarTagList } from './CarTagList';
import { VsComparisonBlock } from './VsComparisonBlock';

runService();

test.each([
  ['the list price', 32_020_000],
  ['a price with its discount taken off', 31_520_000],
  ['no price', undefined],
])('a car that was chosen with %s shows the same price as the published post will', async (_, price) => {
  // An estimate can't pass here: 32,020,000 less 1.6 per cent is 31,507,680, which reads 3,150만원.
  const car = { model: '쏘나타', gradeId: 1020, price, discountRate: 1.6, status: 3 };
  const nothing = () => undefined;
  renderOnRoute(
    <>
      <CarTagList carTagData={{ 0: { ...car, id: 0 } }} handleCarTagDataClose={nothing} />
      <VsComparisonBlock
        carComparisonData={{ carOne: car }}
        handleCarComparisonOneToggle={nothing}
        handleCarComparisonTwoToggle={nothing}
        handleCarComparisonClose={nothing}
      />
    </>,
  );
  // Two matches are needed, one from each component.
  await waitFor(() => expect(screen.getAllByText('3,152만원')).toHaveLength(2));
});
