import { StyleSheet } from 'react-native';

import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10, hitSlop20 } from '@/ui/buttons/hitSlop';
import { HeaderStyles } from '@/ui/headers/HeaderStyles';

const { Container, HeaderLeftWrapper, ArrowIcon, Title, HeaderRightWrapper, Text } = HeaderStyles;

type Props = {
  title: string;
  submitLabel: string;
  /** Only the colour: a tap on the grey label tells why nothing is sent. */
  isReady: boolean;
  onBack: () => void;
  onSubmit: () => void;
};

export const EditorHeader = ({ title, submitLabel, isReady, onBack, onSubmit }: Props) => (
  <Container>
    <Title>{title}</Title>
    <HeaderLeftWrapper>
      <EventButton
        accessibilityLabel="뒤로 가기"
        hitSlop={hitSlop20}
        style={styles.back}
        onPress={() => onBack()}
      >
        <ArrowIcon />
      </EventButton>
    </HeaderLeftWrapper>
    <HeaderRightWrapper>
      <EventButton hitSlop={hitSlop10} onPress={() => onSubmit()}>
        <Text color={isReady ? Colors.primary.red_kavrin : Colors.base.grey500}>{submitLabel}</Text>
      </EventButton>
    </HeaderRightWrapper>
  </Container>
);

const styles = StyleSheet.create({ back: { width: 40, height: 38 } });
