import { StyleSheet } from 'react-native';

import { getHost } from '@/core/config/environment';

import { showLoadError } from './pageToasts';
import { openRoute, PartnerPage, showToast, type PartnerTargets } from './PartnerPage';
import { useStepBack } from './useStepBack';

type Props = {
  /** What follows the programme's own address. */
  path: string;
  isDark?: boolean;
  /** What this page may ask for besides going back, opening a screen and showing a notice. */
  targets?: PartnerTargets;
};

export const getCertifiedCarAddress = (path: string) => `${getHost()}/non-used-audi${path}`;

/** One full-screen page of the certified used-car programme. */
export function CertifiedCarPage({ path, isDark, targets }: Props) {
  const stepBack = useStepBack();
  return (
    <PartnerPage
      hasOwnHeader
      url={getCertifiedCarAddress(path)}
      title="인증 중고차"
      style={isDark && styles.dark}
      showsVerticalScrollIndicator={false}
      onError={showLoadError}
      targets={{
        goBack: stepBack,
        navigation: openRoute,
        toast: showToast,
        ...targets,
      }}
    />
  );
}

const styles = StyleSheet.create({ dark: { backgroundColor: '#1d1d1d' } });
