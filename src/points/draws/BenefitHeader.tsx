/*
 * Adds an optional button to `WebHeader` by filling its `children`, and passes all other props
 * through unchanged. An empty or absent `subText` leaves the button out.
 */
import type { ComponentProps } from 'react';
import { StyleSheet } from 'react-native';

import { Colors } from '@/core/theme';
import { WebHeader } from '@/integrations/pages/WebHeader';
import { EventButton } from '@/ui/buttons/EventButton';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { Typography } from '@/ui/text/Typography';

/**
 * `children` is left out because this component fills that place itself.
 */
type Props = Omit<ComponentProps<typeof WebHeader>, 'children'> & {
  subText?: string;
  onPressSubText?: () => void;
};

/** The header of a draw's web page, with `subText` as a second, smaller button. */
export function BenefitHeader({ subText, onPressSubText, ...header }: Props) {
  const isNarrow = useIsNarrow();
  return (
    <WebHeader {...header}>
      {!!subText && (
        <EventButton style={[styles.subText, isNarrow && styles.besideTitle]} onPress={onPressSubText}>
          <Typography.L12 color={Colors.base.grey800}>{subText}</Typography.L12>
        </EventButton>
      )}
    </WebHeader>
  );
}

/**
 * Normally the button lies over the header, 16 from the right edge, and takes no space in the row.
 * On narrow screens `besideTitle` overrides this: the button joins the layout with a width of 50.
 */
const styles = StyleSheet.create({
  subText: { position: 'absolute', top: 0, bottom: 0, right: 16, justifyContent: 'center' },
  besideTitle: { position: 'relative', right: 0, width: 50 },
});
