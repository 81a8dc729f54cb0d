/*
 * Shows the door contact section for two pairs of cars, and the figure for each of its four
 * levels. The pairs are fetched by the ids of the two cars, while the figures need no data.
 */
import { View } from 'react-native';

import { useFetchComparison } from '@/compare/comparisonQueries';
import type { ComparedIds } from '@/compare/comparisonRecord';
import { CarMatchDoorContactRisk } from '@/compare/doorContact/CarMatchDoorContactRisk';
import { SingleGetOffFigure } from '@/compare/doorContact/figures';

import type { Exhibit } from './exhibit';

/**
 * Renders nothing until the query has a pair, so the section never has to handle a missing one.
 */
function RiskOfPair(ids: ComparedIds) {
  const { pair } = useFetchComparison(ids);
  return pair && <CarMatchDoorContactRisk pair={pair} isFocusIn />;
}

/** The last section of the screen that compares two cars. It only appears on phones. */
export const doorContact: Exhibit[] = [
  { name: 'door-contact', render: () => <RiskOfPair firstCompareId={1029} secondCompareId={1089} /> },
  {
    name: 'door-contact-same-model',
    render: () => <RiskOfPair firstCompareId={1001} secondCompareId={1002} />,
  },
  {
    name: 'door-contact-levels',
    // `as const` keeps the numbers as the literal types 0 to 3. Without it, they would be plain
    // numbers, too wide for a prop that takes only these levels.
    render: () => (
      <View style={{ alignItems: 'center', gap: 8 }}>
        {([0, 1, 2, 3] as const).map((level) => (
          <SingleGetOffFigure key={level} getOffType={level} />
        ))}
      </View>
    ),
  },
];
