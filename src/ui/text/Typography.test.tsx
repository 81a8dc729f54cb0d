/*
 * Checks the final styles of `Typography` texts and of the label in `TagChip`, with one table of
 * inputs and expected results for each.
 */
import { render, screen } from '@testing-library/react-native';

import { FontFamily } from '@/core/theme';
import { TagChip } from '@/ui/cards/TagChip';

import { Typography } from './Typography';

// Line heights may change on the way: '22px' becomes 24 for P16, but '40px' stays 40 for L36. A
// colour in `style` wins over the `color` prop.
test.each([
  ['P16', { lineHeight: '22px' }, { lineHeight: 24, color: '#181818' }],
  ['L36', { lineHeight: '40px' }, { lineHeight: 40 }],
  ['P13', { letterSpacing: '-1px' }, { letterSpacing: -0.5 }],
  ['P13', { color: 'red', style: { color: 'blue', lineHeight: 30 } }, { color: 'blue', lineHeight: 30 }],
  ['H16', {}, { fontFamily: FontFamily.bold }],
  ['H16', { isBold: false }, { fontFamily: FontFamily.medium }],
] as const)('%s with %j is rendered with %j', (name, inputs, style) => {
  const Text = Typography[name];
  render(<Text {...inputs}>글</Text>);
  expect(screen.getByText('글')).toHaveStyle(style);
  expect(screen.getByText('글')).toHaveProp('allowFontScaling', false);
});

// The theme `highlightRed` keeps its label bold even if `isBold` is false.
test.each([
  [{}, FontFamily.regular],
  [{ theme: 'highlightRed', isBold: false }, FontFamily.bold],
  [{ theme: 'grey', isBold: true }, FontFamily.bold],
] as const)('a chip with %j is set in %s', (inputs, fontFamily) => {
  render(<TagChip tagName="공지" {...inputs} />);
  expect(screen.getByText('공지')).toHaveStyle({ fontFamily });
});
