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
  /** Where the arrow leads from the first page, if not one screen back. */
  leave?: () => void;
  /** Further controls in the bar. */
  children?: ReactNode;
};

/** The header of a hosted page: its arrow goes back inside the page first. */
export function WebHeader({ title, browserNavState, handleBrowserBack, leave, children }: Props) {
  const goBack = useGoBack();
  return (
    <Container isBorderBottom>
      <Title>{title}</Title>
      <HeaderLeftWrapper>
        <BackButton
          activeOpacity={1}
          hitSlop={hitSlop5}
          onPress={browserNavState.canGoBack ? handleBrowserBack : (leave ?? goBack)}
        >
          <ArrowIcon />
        </BackButton>
      </HeaderLeftWrapper>
      {children}
    </Container>
  );
}
