import { useState } from 'react';

import { COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';
import { useAppSelector } from '@/core/state/store';

import { hasVoteCar } from '../cars/vote';

/** The state of the form that is not part of the post. The post itself is in the store. */
export function useWriteForm() {
  /**
   * The React key of the form. Each input has a state with its text. When another post is put into the store, a new key
   * mounts new inputs, which then show the texts of that post.
   */
  const [formKey, setFormKey] = useState(0);
  /** True if the user has opened the block for a vote, false if the user has closed it, and undefined before that. */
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
