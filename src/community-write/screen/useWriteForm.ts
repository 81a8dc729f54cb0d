import { useState } from 'react';

import { COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';
import { useAppSelector } from '@/core/state/store';

import { hasVoteCar } from '../cars/vote';

/** Returns the state of the form that is not a part of the post. */
export function useWriteForm() {
  /** The React key of the form. If it changes, React mounts all inputs again, with the texts from the store. */
  const [formKey, setFormKey] = useState(0);
  /** Says if the user has added or closed the vote between two cars. Undefined if the user has done neither. */
  const [wantsVote, setWantsVote] = useState<boolean>();
  const isVoteShownByDefault = useAppSelector(
    ({ community, selectionList: { carComparisonData: voteCars } }) => {
      if (community.isEditing) return !!(voteCars?.carOne?.gradeId && voteCars.carTwo?.gradeId);
      const isPurchasingQuestion = community.selectedTopicType === COMMUNITY_TOPIC_TYPE.purchasingQuestion;
      // A restored draft of another topic may have a vote, too.
      return isPurchasingQuestion || hasVoteCar(voteCars);
    },
  );

  /** Call this when a draft or another post has replaced the post in the store. */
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
