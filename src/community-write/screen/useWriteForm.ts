import { useState } from 'react';

import { COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';
import { useAppSelector } from '@/core/state/store';

import { hasVoteCar } from '../cars/vote';

/** What the write screen itself knows of its form. The post is in the store. */
export function useWriteForm() {
  /** Inputs keep their own text. They are mounted anew, under the next number, when the whole post is replaced. */
  const [edition, setEdition] = useState(0);
  /** Undefined until the user or the edited post has decided. */
  const [wantsVote, setWantsVote] = useState<boolean>();
  // A restored draft may hold a vote under any topic.
  const isVoteDue = useAppSelector(
    ({ community: { isEditing, selectedTopicType }, selectionList }) =>
      !isEditing &&
      (selectedTopicType === COMMUNITY_TOPIC_TYPE.purchasingQuestion ||
        hasVoteCar(selectionList.carComparisonData)),
  );

  function renew(showsVote?: boolean): void {
    setEdition((number) => number + 1);
    setWantsVote(showsVote);
  }

  return { edition, renew, vote: { isShown: wantsVote ?? isVoteDue, show: setWantsVote } };
}

export type WriteForm = ReturnType<typeof useWriteForm>;
