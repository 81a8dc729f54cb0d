import type { PostFormProps } from '@/posts/inputs/FormBottomSpace';

import { MixedBody } from '../body/MixedBody';
import { CarChoiceRow } from '../fields/CarChoiceRow';
import { TitleRow } from '../fields/textRows';

/** The form for free topics, for notices, and for posts on the partner's board. */
export const FreeTopicForm = (props: PostFormProps) => (
  <>
    <TitleRow field="title" title="제목" placeholder="제목을 입력해주세요." />
    <MixedBody {...props} />
  </>
);

export const PurchasingQuestionForm = (props: PostFormProps) => (
  <>
    <TitleRow field="title" title="제목" placeholder="구매 고민중인 차량을 알려주세요." />
    <TitleRow field="budget" title="예산" placeholder="구매에 가용할 예산을 알려주세요." />
    <MixedBody {...props} />
  </>
);

export const CarIssueForm = (props: PostFormProps) => (
  <>
    <TitleRow field="title" title="제목" placeholder="차량의 고질병을 알려주세요." />
    <CarChoiceRow placeholder="고질병을 제보할 차량을 선택해주세요." />
    <MixedBody {...props} />
  </>
);
