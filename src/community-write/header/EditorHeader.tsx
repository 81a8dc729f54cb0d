import { StyleSheet } from 'react-native';

import { Colors } from '@/core/theme';
import { BackButton } from '@/ui/buttons/BackButton';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10, hitSlop20 } from '@/ui/buttons/hitSlop';
import { HeaderStyles } from '@/ui/headers/HeaderStyles';

const { Container, HeaderLeftWrapper, ArrowIcon, Title, HeaderRightWrapper, Text } = HeaderStyles;

type Props = {
  title: string;
  submitLabel: string;
  /** True if the post can be sent. Otherwise, the submit button is grey, but still calls `onSubmit`. */
  isReady: boolean;
  onBack: () => void;
  onSubmit: () => void;
};

/** The header of the screens that write a post, with a back button, a title and a submit button. */
export const EditorHeader = ({ title, submitLabel, isReady, onBack, onSubmit }: Props) => (
  <Container>
    <Title>{title}</Title>
    <HeaderLeftWrapper>
      <BackButton hitSlop={hitSlop20} style={styles.back} onPress={() => onBack()}>
        <ArrowIcon />
      </BackButton>
    </HeaderLeftWrapper>
    <HeaderRightWrapper>
      <EventButton hitSlop={hitSlop10} onPress={() => onSubmit()}>
        <Text color={isReady ? Colors.primary.red_kavrin : Colors.base.grey500}>{submitLabel}</Text>
      </EventButton>
    </HeaderRightWrapper>
  </Container>
);

const styles = StyleSheet.create({ back: { width: 40, height: 38 } });
