import { AutoCashbackMemberScreen } from './AutoCashbackMemberScreen';
import { useStepBack } from './useStepBack';

/** Where a buyer asks for the benefit. */
export default function AutoCashbackConsultingScreen() {
  const stepBack = useStepBack();
  return <AutoCashbackMemberScreen path="/consulting" targets={{ cashbackGoBack: stepBack }} />;
}
