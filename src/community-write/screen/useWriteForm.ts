import { useState } from 'react';

import { COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';
import { useAppSelector } from '@/core/state/store';

import { hasVoteCar } from '../cars/vote';

/** Returns the state of the form that is not part of the post, and functions that change it. */
export function useWriteForm() {
  /**
   * The React key of the form. Each input has a copy of its text in its own state. When a draft or another post
   * replaces the post in the store, a new key mounts new inputs, which show the new texts.
   */
  const [formKey, setFormKey] = useState(0);
  /** True if the user has added a vote between two cars, false if the user has closed it, otherwise undefined. */
  const [wantsVote, setWantsVote] = useState<boolean>();
  const isVoteShownByDefault = useAppSelector(
    ({ community, selectionList: { carComparisonData: voteCars } }) => {
      if (community.isEditing) return !!(voteCars?.carOne?.gradeId && voteCars.carTwo?.gradeId);
      const isPurchasingQuestion = community.selectedTopicType === COMMUNITY_TOPIC_TYPE.purchasingQuestion;
      // A restored draft of another topic may have a vote, too.
      return isPurchasingQuestion || hasVoteCar(voteCars);
    },
  );

  function remountForm(): void {
    setFormKey((number) => number + 1);
    setWantsVote(undefined);
  }

  return {
    formKey,
    remountForm,
    vote: { isShown: wantsVote ?? isVoteShownByDefault, setIsShown: setWantsVote },
  };
}

export type WriteForm = ReturnType<typeof useWriteForm>;
