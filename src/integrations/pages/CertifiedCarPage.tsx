import { StyleSheet } from 'react-native';

import { getHost } from '@/core/config/environment';

import { showLoadError } from './pageToasts';
import { openRoute, PartnerPage, showToast, type PartnerTargets } from './PartnerPage';
import { useGoBackIfPossible } from './useGoBackIfPossible';

type Props = {
  /** The part of the address after "/non-used-audi". */
  path: string;
  isDark?: boolean;
  /** Handlers for messages that only this page sends. */
  targets?: PartnerTargets;
};

export const getCertifiedCarAddress = (path: string) => `${getHost()}/non-used-audi${path}`;

/** Fills the screen with a hosted page about certified used cars. */
export function CertifiedCarPage({ path, isDark, targets }: Props) {
  const goBackIfPossible = useGoBackIfPossible();
  return (
    <PartnerPage
      hasOwnHeader
      url={getCertifiedCarAddress(path)}
      title="인증 중고차"
      style={isDark && styles.dark}
      showsVerticalScrollIndicator={false}
      onError={showLoadError}
      targets={{
        goBack: goBackIfPossible,
        navigation: openRoute,
        toast: showToast,
        ...targets,
      }}
    />
  );
}

const styles = StyleSheet.create({ dark: { backgroundColor: '#1d1d1d' } });
