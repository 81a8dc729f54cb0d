/*
 * Shows the login carousel with its real page list in a padded box. The carousel gets the width of
 * the screen, which a hook reads on each render.
 */
import { View } from 'react-native';

import { LoginCarousel, ONBOARDING_PAGES } from '@/accounts/login/LoginCarousel';
import { useScreenSize } from '@/ui/layout/useScreenSize';

import type { Exhibit } from './exhibit';

/** The introduction to the app, which only appears on phones. */
function Onboarding() {
  const { width } = useScreenSize(true);
  return (
    <View style={{ padding: 20 }}>
      <LoginCarousel pages={ONBOARDING_PAGES} pageWidth={width} />
    </View>
  );
}

export const accounts: Exhibit[] = [{ name: 'onboarding', render: Onboarding }];
