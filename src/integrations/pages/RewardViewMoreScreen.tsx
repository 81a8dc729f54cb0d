import { ReadOnlyPage } from './ReadOnlyPage';

/** Explains the weekly reward for activity in the community. */
export default function RewardViewMoreScreen() {
  return <ReadOnlyPage path="reward" title="주간 활동 리워드" viewEvent="view_reward" />;
}
