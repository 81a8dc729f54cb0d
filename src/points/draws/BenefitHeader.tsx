import type { ComponentProps } from 'react';
import { StyleSheet } from 'react-native';

import { Colors } from '@/core/theme';
import { WebHeader } from '@/integrations/pages/WebHeader';
import { EventButton } from '@/ui/buttons/EventButton';
import { Typography } from '@/ui/text/Typography';

type Props = Omit<ComponentProps<typeof WebHeader>, 'children'> & {
  subText?: string;
  onPressSubText?: () => void;
};

export const BenefitHeader = ({ subText, onPressSubText, ...header }: Props) => (
  <WebHeader {...header}>
    {!!subText && (
      <EventButton style={styles.subText} onPress={onPressSubText}>
        <Typography.L12 color={Colors.base.grey800}>{subText}</Typography.L12>
      </EventButton>
    )}
  </WebHeader>
);

const styles = StyleSheet.create({
  subText: { position: 'absolute', top: 0, bottom: 0, right: 16, justifyContent: 'center' },
});
