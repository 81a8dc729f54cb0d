import type { ReactNode } from 'react';

import { BackButton } from '@/ui/buttons/BackButton';
import { hitSlop5 } from '@/ui/buttons/hitSlop';
import { HeaderStyles } from '@/ui/headers/HeaderStyles';
import { useGoBack } from '@/ui/headers/useGoBack';

const { Container, HeaderLeftWrapper, ArrowIcon, Title } = HeaderStyles;

type Props = {
  title: string;
  browserNavState: { canGoBack: boolean };
  /** Goes one step back in the history of the hosted page. */
  handleBrowserBack: () => void;
  /** Called by the back button if the page can't go back. By default the screen closes. */
  leave?: () => void;
  /** Further buttons in the header. */
  children?: ReactNode;
};

/** The header of a hosted page. Its back button goes back in the page's history first, and then leaves the screen. */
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
