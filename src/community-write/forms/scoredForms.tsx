import { MODERATION_HINT, TextAreaInput } from '@/posts/inputs/TextAreaInput';
import { TitleInput } from '@/posts/inputs/TitleInput';

import { bind, CarRow } from './formRows';
import { Attachments } from '../body/MixedBody';
import { SelectBox } from '../fields/SelectBox';
import { StarPointRow } from '../fields/StarPointInput';
import type { FormProps } from '../screen/useWriteForm';

const SHORT_REVIEW_LENGTH = 100;

const Score = ({ starPointData, handleStarPointChange }: FormProps) => (
  <StarPointRow
    target="starPoint"
    value={starPointData.starPoint}
    handleStarPointChange={handleStarPointChange}
  />
);

const Verdict = (form: FormProps) => (
  <>
    <Score {...form} />
    <TextAreaInput title="장점" placeholder="좋았던 점은 무엇이었나요?" {...bind(form, 'pros')} />
    <TextAreaInput title="단점" placeholder="나빴던 점은 무엇이었나요?" {...bind(form, 'cons')} />
    <Attachments {...form} />
  </>
);

export const ProductReviewForm = (form: FormProps) => (
  <>
    <TitleInput title="제목" placeholder="제목을 입력해주세요." {...bind(form, 'title')} />
    <SelectBox
      title="카테고리"
      text={form.productCategoryData.productName}
      placeholder="카테고리를 선택해주세요."
      btnName="카테고리 선택"
      handleClick={form.handleProductCategoryClick}
      handleRemove={() => form.handleSelectionDataReset('productCategoryData')}
    />
    <TitleInput title="제품명" placeholder="제품명을 입력해주세요." {...bind(form, 'productName')} />
    <Verdict {...form} />
  </>
);

export const ShowroomReviewForm = (form: FormProps) => (
  <>
    <TitleInput title="제목" placeholder="후기를 남길 전시장을 알려주세요." {...bind(form, 'title')} />
    <SelectBox
      title="전시장"
      text={form.showroomData.name}
      placeholder="전시장을 선택해주세요."
      btnName="전시장 선택"
      handleClick={form.handleShowroomClick}
      handleRemove={() => form.handleSelectionDataReset('showroomData')}
    />
    <Verdict {...form} />
  </>
);

export const ServiceCenterReviewForm = (form: FormProps) => (
  <>
    <TitleInput title="제목" placeholder="후기를 남길 AS센터를 알려주세요." {...bind(form, 'title')} />
    <SelectBox
      title="AS센터"
      text={form.serviceCenterData.name}
      placeholder="AS센터를 선택해주세요."
      btnName="AS센터 선택"
      handleClick={form.handleServiceCenterClick}
      handleRemove={() => form.handleSelectionDataReset('serviceCenterData')}
    />
    <Verdict {...form} />
  </>
);

export const ShortReviewForm = (form: FormProps) => (
  <>
    <CarRow form={form} placeholder="리뷰 차량을 선택해주세요." />
    <Score {...form} />
    <TextAreaInput
      title="내용"
      placeholder={MODERATION_HINT}
      maxLength={SHORT_REVIEW_LENGTH}
      {...bind(form, 'content')}
    />
  </>
);
