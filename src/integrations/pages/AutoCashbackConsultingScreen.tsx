import { AutoCashbackMemberScreen } from './AutoCashbackMemberScreen';
import { useGoBackIfPossible } from './useGoBackIfPossible';

/** The form with which a buyer applies for the cashback. */
export default function AutoCashbackConsultingScreen() {
  const goBackIfPossible = useGoBackIfPossible();
  return <AutoCashbackMemberScreen path="/consulting" targets={{ cashbackGoBack: goBackIfPossible }} />;
}
