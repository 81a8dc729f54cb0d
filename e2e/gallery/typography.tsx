/*
 * Renders the same sample text in each style of `Typography`, labelled with the style's key.
 */
import { Typography } from '@/ui/text/Typography';

import type { Exhibit } from './exhibit';

export const typography: Exhibit[] = [
  {
    name: 'typography',
    render: () =>
      Object.entries(Typography).map(([name, Text]) => (
        <Text key={name}>{name} 자동차, 고민하고 있다면</Text>
      )),
  },
];
