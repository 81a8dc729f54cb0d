import type { ReactNode } from 'react';
import { Pressable } from 'react-native';

import { hitSlop5 } from '@/ui/buttons/hitSlop';
import { HeaderStyles } from '@/ui/headers/HeaderStyles';
import { useGoBack } from '@/ui/headers/useGoBack';

const { Container, HeaderLeftWrapper, ArrowIcon, Title } = HeaderStyles;

type Props = {
  title: string;
  browserNavState: { canGoBack: boolean };
  /** One step back inside the page. */
  handleBrowserBack: () => void;
  /** Further controls in the bar. */
  children?: ReactNode;
};

/** The header of a hosted page: its arrow goes back inside the page first. */
export function WebHeader({ title, browserNavState, handleBrowserBack, children }: Props) {
  const leave = useGoBack();
  return (
    <Container isBorderBottom>
      <Title>{title}</Title>
      <HeaderLeftWrapper>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="뒤로 가기"
          hitSlop={hitSlop5}
          onPress={browserNavState.canGoBack ? handleBrowserBack : leave}
        >
          <ArrowIcon />
        </Pressable>
      </HeaderLeftWrapper>
      {children}
    </Container>
  );
}
