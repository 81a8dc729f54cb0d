import { CarTagList } from '@/cars/cards/CarTagList';
import { VsComparisonBlock } from '@/cars/cards/VsComparisonBlock';
import { TitleInput } from '@/posts/inputs/TitleInput';

import { bind, CarRow } from './formRows';
import { MixedBody } from '../body/MixedBody';
import type { FormProps } from '../screen/useWriteForm';

const CarBlocks = (form: FormProps) => (
  <>
    <CarTagList
      carTagData={form.carTagData}
      isEditing={form.isEditing}
      handleCarTagDataClose={form.handleCarTagDataClose}
    />
    {form.isCarComparisonShow && <VsComparisonBlock {...form} />}
  </>
);

/** Also for notices and the partner's posts. */
export const FreeTopicForm = (form: FormProps) => (
  <>
    <TitleInput title="제목" placeholder="제목을 입력해주세요." {...bind(form, 'title')} />
    <MixedBody {...form} />
    <CarBlocks {...form} />
  </>
);

export const PurchasingQuestionForm = (form: FormProps) => (
  <>
    <TitleInput title="제목" placeholder="구매 고민중인 차량을 알려주세요." {...bind(form, 'title')} />
    <TitleInput title="예산" placeholder="구매에 가용할 예산을 알려주세요." {...bind(form, 'budget')} />
    <MixedBody {...form} />
    <CarBlocks {...form} />
  </>
);

export const CarIssueForm = (form: FormProps) => (
  <>
    <TitleInput title="제목" placeholder="차량의 고질병을 알려주세요." {...bind(form, 'title')} />
    <CarRow form={form} placeholder="고질병을 제보할 차량을 선택해주세요." />
    <MixedBody {...form} />
  </>
);
