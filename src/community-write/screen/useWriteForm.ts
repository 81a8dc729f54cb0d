import { useState } from 'react';

import { COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';
import { useAppSelector } from '@/core/state/store';

import { hasVoteCar } from '../cars/vote';

/** What the write screen itself knows of its form. The post is in the store. */
export function useWriteForm() {
  /** Inputs keep their own text. They are mounted anew, under the next number, when the whole post is replaced. */
  const [formKey, setFormKey] = useState(0);
  /** Undefined until the user has decided. */
  const [wantsVote, setWantsVote] = useState<boolean>();
  const isVoteDue = useAppSelector(
    ({ community: { isEditing, selectedTopicType }, selectionList: { carComparisonData: pair } }) =>
      isEditing
        ? !!(pair?.carOne?.gradeId && pair.carTwo?.gradeId)
        : // A restored draft may hold a vote under any topic.
          selectedTopicType === COMMUNITY_TOPIC_TYPE.purchasingQuestion || hasVoteCar(pair),
  );

  function remountForm(): void {
    setFormKey((number) => number + 1);
    setWantsVote(undefined);
  }

  return {
    formKey,
    remountForm,
    vote: { isShown: wantsVote ?? isVoteDue, setIsShown: setWantsVote },
  };
}

export type WriteForm = ReturnType<typeof useWriteForm>;
