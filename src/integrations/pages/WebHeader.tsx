import type { ReactNode } from 'react';

import { BackButton } from '@/ui/buttons/BackButton';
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
        <BackButton
          activeOpacity={1}
          hitSlop={hitSlop5}
          onPress={browserNavState.canGoBack ? handleBrowserBack : leave}
        >
          <ArrowIcon />
        </BackButton>
      </HeaderLeftWrapper>
      {children}
    </Container>
  );
}
