import { ReadOnlyPage } from './ReadOnlyPage';

/** What a week's activity in the community earns. */
export default function RewardViewMoreScreen() {
  return <ReadOnlyPage path="reward" title="주간 활동 리워드" viewEvent="view_reward" />;
}
